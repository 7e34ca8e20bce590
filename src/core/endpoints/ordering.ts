/** The ordering product of the dealers: catalogue, cart, orders and the dealer's own data. */
export const ordering = {
  // Product catalogue
  HTTP_PRODUCT_GETCLASSES: "reze-order/products/get-classes", // ours
  HTTP_PRODUCT_GETHOTPRODUCTCLASS: "reze-order/products/get-hot-classes", // ours
  HTTP_PRODUCT_GETMUPPRODUCTS: "reze-order/products/find-on-shelf", // ours
  HTTP_PRODUCT_GETNEWESTPRODUCTS: "reze-order/products/find-newest", // ours
  HTTP_PRODUCT_GETRECOMMENDEDPRODUCTS: "reze-order/products/find-recommended", // ours
  HTTP_PRODUCT_GETPROMOTIONPRODUCTS: "reze-order/products/find-promoted", // ours
  HTTP_PRODUCT_GETRECENTBUYPRODUCT: "reze-order/products/find-recently-bought", // ours
  HTTP_PRODUCT_GETHISTORIES: "reze-order/products/find-browsed", // ours
  HTTP_PRODUCT_GETPRODUCT: "reze-order/products/get-detail", // ours
  HTTP_PRODUCT_GETSKUS: "reze-order/products/get-skus", // ours
  HTTP_PRODUCT_GETDISCOUNTPRICE: "reze-order/products/get-discount-price", // ours
  HTTP_PRODUCT_GETPROMOTIONSBYID: "reze-order/products/get-promotions", // ours
  HTTP_PRODUCT_UPDATEPRODUCT: "reze-order/products/update", // ours
  HTTP_PRODUCT_GETTEMPLATES: "reze-order/products/get-templates", // ours
  HTTP_PRODUCT_GETUNITS: "reze-order/products/get-units", // ours
  HTTP_PRODUCT_GETPRODUCTFAVORITES: "reze-order/product-favorites", // ours
  HTTP_PRODUCT_ADDPRODUCTFAVORITE: "reze-order/product-favorites/create", // ours
  HTTP_PRODUCT_DELFAVORITE: "reze-order/product-favorites/delete", // ours

  // Cart
  HTTP_SHOPPINGCART_GETCARTLIST: "reze-order/shopping-carts", // ours
  HTTP_SHOPPINGCART_GETCARTSWITHGROUPINFO: "reze-order/shopping-carts/get-with-groups", // ours
  HTTP_SHOPPINGCART_COUNT: "reze-order/shopping-carts/count", // ours
  HTTP_SHOPPINGCART_ADD: "reze-order/shopping-carts/create", // ours
  HTTP_SHOPPINGCART_UPDATE: "reze-order/shopping-carts/update", // ours
  HTTP_SHOPPINGCART_UPDATESKU: "reze-order/shopping-carts/update-sku", // ours
  HTTP_SHOPPINGCART_UPDATECOMGROUPCARTS: "reze-order/shopping-carts/update-group", // ours
  HTTP_SHOPPINGCART_DEL: "reze-order/shopping-carts/delete", // ours
  HTTP_SHOPPINGCART_MOVETOFAVORITE: "reze-order/shopping-carts/move-to-favorites", // ours
  HTTP_SHOPPINGCART_GETCOMPREGROUPS: "reze-order/shopping-carts/get-combination-offers", // ours

  // Orders
  HTTP_ORDER_GENERATEORDER: "reze-order/orders/generate", // ours
  HTTP_ORDER_GENERATEORDERBYSHOPPINGCART: "reze-order/orders/generate-by-shopping-cart", // ours
  HTTP_ORDER_GETNEWORDER: "reze-order/orders/get-new", // ours
  HTTP_ORDER_COMPUTEPROMOTION: "reze-order/orders/compute-promotion", // ours
  HTTP_ORDER_GETEXCEEDINVENTORYORDER: "reze-order/orders/check-inventory", // ours
  HTTP_ORDER_SAVE: "reze-order/orders/save", // ours
  HTTP_ORDER_SUBMIT: "reze-order/orders/submit", // ours
  HTTP_ORDER_GETGIVEAWAYS: "reze-order/orders/get-giveaways", // ours
  HTTP_ORDER_GETORDERS: "reze-order/orders", // ours
  HTTP_ORDER_GETORDER: "reze-order/orders/get-detail", // ours
  HTTP_PAYMENT_REPORT: "reze-order/payments/report", // ours
  HTTP_ORDER_GETINVOICEKINDS: "reze-order/orders/get-invoice-kinds", // ours
  HTTP_ORDER_GETWAYS: "reze-order/orders/get-ways", // ours
  HTTP_PAYMENT_GETPAYTYPES: "reze-order/payments/get-pay-types", // ours
  HTTP_PAYMENT_GETBALANCE: "reze-order/payments/get-balance", // ours

  // Dealers
  HTTP_AGENT_GETAGENTLIST: "reze-order/agents", // ours
  HTTP_AGENT_GETAGENTCATEGORYLISTBYPARENTID: "reze-order/agents/get-categories", // ours
  HTTP_AGENT_GETAGENTAREALISTTREE: "reze-order/agents/get-area-tree", // ours
  HTTP_AGENT_GETAGENTINDUSTRYLIST: "reze-order/agents/get-industries", // ours
  HTTP_AGENT_GETAGENTLEVELLIST: "reze-order/agents/get-levels", // ours
  HTTP_AGENT_ADDHOTAGENTS: "reze-order/agents/add-hot-agent", // ours
  HTTP_COMMON_QUERYAUTHS: "reze-order/agents/query-auths", // ours
  HTTP_AGENT_GETAGENTCONTACTLIST: "reze-order/agents/get-contacts", // ours
  HTTP_AGENT_GETAGENTSHIPTOADDRESSLIST: "reze-order/agents/get-ship-to-addresses", // ours
  HTTP_AGENT_ADDSHIPTOADDRESS: "reze-order/agents/create-ship-to-address", // ours
  HTTP_AGENT_CREDITCTRLUSE: "reze-order/agents/get-credit-control", // ours
  HTTP_AGENT_GETUSABLEPRICE: "reze-order/agents/get-usable-rebate", // ours
  HTTP_AGENT_GETREBATES: "reze-order/agents/get-rebates", // ours

  // The signed-in dealer and the company behind the shop
  HTTP_AGENT_GETUSERINFO: "reze-order/users/get-info", // ours
  HTTP_AGENT_GETUSERBASEINFO: "reze-order/users/get-base-info", // ours
  HTTP_AGENT_GETSWITCHLOGININFO: "reze-order/users/get-linked-accounts", // ours
  HTTP_AGENT_GETAGENTEVNINFO: "reze-order/users/get-environment", // ours
  HTTP_AGENT_GETBULLETINCOUNTBYUSERID: "reze-order/notices/count-unread", // ours
  HTTP_AGENT_GETAGENTNOTICES: "reze-order/notices", // ours
  HTTP_AGENT_GETCORPADIMAGES: "reze-order/corporations/get-ad-images", // ours
  HTTP_AGENT_GETPRICEPRECISION: "reze-order/corporations/get-price-precision", // ours
  HTTP_AGENT_GETTEMPLATE: "reze-order/corporations/get-product-template", // ours
} as const;
