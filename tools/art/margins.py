"""Drawings that reach over the edge of their picture, and by how much: it grows by that on every side, so that no outline is cut."""
OVER_EDGE = {
    1: """icons/attack icons/buffs/leaky icons/skills/pickpocket icons/skills/puff-up icons/skills/root-route
        items/abacus items/broom-lance items/curtain-rod items/dinner-gong items/fork items/long-arm items/music-box
        monsters/cellar/bubble-pipe-rim monsters/elites/diva
        monsters/meadow/hobby-horse monsters/meadow/scarecrow-broom monsters/ruins/gong relics/second-helping
        review/woe-itch""",
    2: """garden/bee garden/bloom-thorn garden/sap glyphs/touch-tap icons/buffs/dozing icons/buffs/mending
        icons/buffs/mirror icons/buffs/plastered icons/buffs/steaming icons/skills/bloom icons/skills/briars
        icons/skills/frost-ring icons/skills/snip icons/skills/sparks icons/skills/two-doors items/anchor
        items/frying-pan items/ham items/racket items/stew-pot-found items/tuning-fork marks/cheese marks/crack
        monsters/bosses/chandelier-rim monsters/elites/costume-drum monsters/elites/diva-rim
        monsters/elites/dragon-tail monsters/feather monsters/meadow/hobby-horse-rim monsters/meadow/umbrella-canopy
        monsters/meadow/weathercock-rim monsters/ruins/cannon-rim monsters/ruins/gong-rim
        monsters/ruins/hatstand-haunted-rim monsters/ruins/paper-king-crown monsters/ruins/spotlight relics/evergreen
        relics/fine/bottomless-cup relics/fine/three-hooks relics/full-house relics/hall-of-mirrors
        season/lantern-wreath season/press-winter skills/anvil""",
    3: """board/bottle-1 board/bottle-2 board/bottle-3 board/bottle-4 icons/buffs/glued icons/buffs/hat-down
        icons/buffs/prickled icons/buffs/sparkling icons/buffs/turnip icons/skills/anvil icons/skills/clothesline
        icons/skills/grudge icons/skills/ivy-gossip icons/skills/knife-rain icons/skills/smoke-ball
        items/bark-waistcoat-found items/bathtub items/button-coat-found items/candlestick
        items/coat-of-pockets-found items/cowbell-coat-found items/dressing-gown-found items/last-shirt-found
        items/lobster-bib-found items/mattress-found items/moth-eaten-shawl-found items/nightshirt-found
        items/patch-cloak-found items/rain-cape-found items/sheet-music-found items/stagehand-blacks-found
        items/star-robe-found items/stew-pot items/tin-plate-found map/place-boss monsters/elites/coil
        monsters/meadow/firecracker monsters/meadow/firecracker-fuse monsters/meadow/umbrella-rim
        monsters/ruins/paper-king-rim monsters/ruins/spotlight-rim relics/bottomless-cup relics/fine/teetotal
        relics/teetotal relics/three-hooks season/winter-host""",
    4: """garden/bloom-frog icons/buffs/stuck items/dripping-tap monsters/cellar/iron-weight monsters/elites/mitten
        monsters/meadow/firecracker-rim puzzles/cup skills/longjohns skills/shirt skills/sock wings/mouse""",
    5: """board/bell board/wind-machine icons/skills/war-cry items/watering-can monsters/cellar/iron-weight-rim
        monsters/elites/mitten-rim season/rack-winter skills/glove skills/paper-doll visitors/bomb""",
    6: """items/rolling-pin monsters/elites/costume-umbrella season/column-winter""",
    7: """season/barrel-winter""",
    9: """season/arch-winter skills/pulley""",
    10: """season/barrel-lanterns""",
    11: """season/arch-lanterns""",
    12: """season/rack-lanterns skills/bellow""",
    13: """season/lanterns-host""",
}
MARGINS = {name: margin for margin, names in OVER_EDGE.items() for name in names.split()}
