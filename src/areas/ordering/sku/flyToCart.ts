/** Shows where an added product has gone: its picture flies to the page's cart icon, which then bounces. */
import { calm } from "#screen/app";
import { currentPage } from "#screen/stack";

const DURATION = 1000;
let isFlying = false;

export function flyToCart(from: HTMLImageElement | null): void {
  const cart = currentPage()?.container.querySelector(".animated");
  if (!from || !cart || isFlying || calm()) return;
  isFlying = true;
  const body = document.body.getBoundingClientRect();
  const at = (el: Element, scale: number) => {
    const { left, top } = el.getBoundingClientRect();
    return { transform: `translate(${left - body.left}px, ${top}px) scale(${scale})` };
  };
  const flying = Object.assign(document.createElement("img"), {
    src: from.src,
    alt: "",
    className: "shop-flying",
  });
  document.body.append(flying);
  flying.animate([at(from, 1), at(cart, 0.4)], { duration: DURATION, easing: "ease-in" }).onfinish = () => {
    flying.remove();
    cart.animate({ transform: ["none", "scale(1.3)", "none", "scale(1.1)", "none"] }, DURATION);
    setTimeout(() => {
      isFlying = false;
    }, DURATION);
  };
}
