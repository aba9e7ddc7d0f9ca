// While a style sheet doesn't arrive, browsers show nothing, and don't run start.js. This tells the player. Safari holds back
// this script, too.
setTimeout(() => {
    const help = document.getElementById("help"), links = [...document.querySelectorAll("link[rel=stylesheet]")];
    if (!help || links.every(({href}) => performance.getEntriesByName(href).length > 0))
        return;
    document.open();
    document.write(help.innerHTML);
    document.close();
}, 30000);
