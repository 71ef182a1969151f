"""The shop's pictures: one for each item, 456 x 456, and one for each category, 560 x 460."""
import buildings
import decoration
import facilities
import festival
import garden
import grounds
import shops
import stands
from details import ball, round_tree
from isometric import Building, Part, picture, project


def sample(draw, cells):
    """Cells of a road or a fence, joined as the game joins them."""
    return [(draw([side for side, (dx, dy) in zip("NESW", ((0, -1), (1, 0), (0, 1), (-1, 0))) if (x + dx, y + dy) in cells] or ["N", "S"]), x, y)
            for x, y in cells]


def packages():
    """A present of coins and balls."""
    b = Building(2, 2)
    gift = b.box(.3, .3, 0, 1.7, 1.7, .85, "#3A8FD9", top="#62B8F7")
    gift.left('<rect x="28" width="14" height="43" fill="#FFC93C"/>').right('<rect x="28" width="14" height="43" fill="#FFC93C"/>')
    lid = b.box(.22, .22, .85, 1.78, 1.78, 1.12, "#2F7CC4", top="#5CB0F2", shadow=False)
    lid.left('<rect x="32" width="14" height="14" fill="#FFD95A"/>').right('<rect x="32" width="14" height="14" fill="#FFD95A"/>').top('<path d="M32 0h14v78H32zM0 32h78v14H0z" fill="#FFD95A"/>')
    x, y = project(1, 1, 1.12)
    bow = f'<g transform="translate({x} {y})" stroke="#C98A05" stroke-width="1.500" stroke-linejoin="round" fill="#FFC93C"><path d="M0-4C-12-26-34-24-30-10c2 8 18 9 30 6zM0-4C12-26 34-24 30-10c-2 8-18 9-30 6z"/><path d="M-4-4l-14 18 9-1 4 7 6-22zM4-4l14 18-9-1-4 7-6-22z"/><circle cy="-5" r="6" fill="#FFE37A"/></g>'
    b.add(Part((.6, .6, 1.12), (1.4, 1.4, 1.7), bow, shadow=False))
    return b


def full_crate():
    b = grounds.crate()
    round_tree(b, .7, .9, .75)
    x, y = project(1.25, 1.05, 1)
    b.add(Part((1.05, .8, .95), (1.4, 1.3, 1.4), ball(x, y - 8, 13), shadow=False))
    tree = b.parts[-2]
    tree.low, tree.high, tree.shadow = (.4, .5, .95), (.9, .8, 2.2), False
    tree.svg = f'<g transform="translate(0 -40)">{tree.svg}</g>'
    return b


def card(name, buildings):
    """What an item's card shows. The lowest part stays free for what the item brings."""
    return name, picture(name.replace("_", " ").capitalize(), 456, 456, buildings, margin=18, foot=46)


def pictures():
    all_of = {**buildings.ALL, **shops.ALL, **facilities.ALL, **decoration.ALL, **garden.ALL, **festival.ALL, "club_flag": decoration.club_flag}
    for name, draw in all_of.items():
        yield card(name, [(draw(), 0, 0)])
    for level, name in ((1, "stand"), (2, "stand_2"), (3, "stand_3")):
        yield card(name, [(stands.stand(level, 0), 0, 0)])
    yield card("pitch", [(grounds.pitch(), 0, 0)])
    yield card("ground", [(grounds.meadow(5, 5), 0, 0)])
    for kinds, cells in ((grounds.ROADS, [(1, 0), (1, 1), (1, 2), (0, 1), (2, 1)]), (grounds.FENCES, [(0, 0), (0, 1), (0, 2), (1, 2), (2, 2)])):
        for name, draw in kinds.items():
            yield card(name, sample(draw, cells))

    categories = {
        "shops": [(all_of["fan_shop"](), 0, 0), (all_of["snack_bar"](), 3.1, 1)],
        "club": [(all_of["club_house"](), 0, 0), (stands.stand(3, 0), 4.6, .6)],
        "roads": [(grounds.meadow(1, 1), x, y) for x in range(4) for y in range(4)]
                 + sample(grounds.road, [(0, 1), (1, 1), (2, 1), (3, 1), (1, 0), (1, 2), (1, 3)]) + sample(grounds.fence, [(2, 2), (2, 3), (3, 2)]),
        "decoration": [(all_of["fountain"](), 0, 0), (all_of["carousel"](), 2.3, -.2), (all_of["tree"](), 0, 2.1), (all_of["tree"](), -1, .2)],
        "packages": [(packages(), 0, 0)],
        "inventory": [(full_crate(), 0, 0)],
    }
    for name, items in categories.items():
        yield f"category_{name}", picture(name.capitalize(), 560, 460, items, margin=24)
