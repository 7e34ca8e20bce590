/** A page that opens without the app, to test how the build makes such pages. */
import { html, render } from "lit-html";

const name = new URLSearchParams(location.search).getAll("name").at(-1);
render(html`<h1 class="sample-title">${name}</h1><img src="img/logo.svg" alt="标志" />`, document.body);
