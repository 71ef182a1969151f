"""What can be built beside the stadium."""
import math

from details import (
    awning, ball, bench, bricks, bush, car, door, flagpole, flower_box, hedge, lamp, pad, parasol, person,
    planks, pole, round_tree, shirt, window, windows)
from isometric import CELL, Building, Part, between, number, on_ground, on_left, points, polygon, project

CREAM, WHITE, RED, BLUE, WOOD = "#F7E7C8", "#F7F9FC", "#E5484D", "#3A8FD9", "#C98B4E"


def snack_bar():
    b = Building(2, 2)
    pad(b, "#E2D6BE", "#B8A888")
    # the kitchen, with a counter to the left
    house = b.box(.3, .25, 0, 1.75, 1.15, .95, CREAM, top="#D9C6A0")
    house.left(planks(house.width, house.height) + '<rect x="7" y="12" width="58" height="21" rx="1.500" fill="#5A3A22"/><rect x="9" y="14" width="54" height="19" fill="#FFD98A"/>'
               '<path d="M9 20h54" stroke="#B97A42" stroke-width="2"/><g fill="#E5484D"><rect x="13" y="15.500" width="3" height="4.500" rx="1"/><rect x="18" y="15.500" width="3" height="4.500" rx="1" fill="#FFC93C"/><rect x="50" y="15.500" width="3" height="4.500" rx="1" fill="#fff"/><rect x="55" y="15.500" width="3" height="4.500" rx="1" fill="#6CC24A"/></g>'
               '<circle cx="35" cy="24.500" r="4" fill="#F2C79B"/><path d="M30.600 24c0-7 8.800-7 8.800 0z" fill="#fff"/><path d="M29 33c0-5 12-5 12 0z" fill="#fff"/>')
    house.right(planks(house.depth, house.height) + door(14, house.height, house.height, tall=30, color="#D63A3A"))
    counter = b.box(.42, 1.15, 0, 1.62, 1.33, .36, "#D63A3A", top="#FFF6E2", shadow=False)
    counter.left("".join(f'<rect x="{x}" y="4" width="6" height="14" fill="#fff" fill-opacity=".9"/>' for x in range(4, 60, 12)))
    awning(b, .3, 1.75, 1.15, .93, .34, .2, 8, (RED, "#fff"))
    b.box(.24, .19, .95, 1.81, 1.21, 1.04, "#FFF6E2", top="#EBDCBE", shadow=False)
    # a burger on the roof
    x, y = project(1.02, .7, 1.04)
    burger = (f'<g transform="translate({number(x)} {number(y)})"><ellipse cy="1" rx="25" ry="9" fill="#12283A" fill-opacity=".25"/><path d="M-24-7h48c0 9-6 11-24 11S-24 2-24-7z" fill="#D98A35"/><path d="M-24-7h48c0 3-1 5-2.500 6.500h-43C-23-2-24-4-24-7z" fill="#F0AC50"/>'
              '<path d="M-26-10c4-4 48-4 52 0s-3 7-6 3-7 5-11 1-7 5-11 1-8 4-11 0-9 6-13-5z" fill="#7BD95A"/><rect x="-25" y="-18" width="50" height="8" rx="4" fill="#7A4325"/><path d="M-25-18l50 0-7 5-8-3-9 6-9-5-8 3z" fill="#FFD23C"/>'
              '<path d="M-25-19c0-19 11-25 25-25s25 6 25 25c-8 3-42 3-50 0z" fill="#F0A548"/><path d="M-25-19c0-19 11-25 25-25 6 0 11 1 15 3.500C2-42-12-38-14-17.500c-5-.3-9-.8-11-1.500z" fill="#FFC876"/>'
              '<g fill="#FFF3D0"><ellipse cx="-9" cy="-35" rx="2.600" ry="1.600"/><ellipse cx="2" cy="-39" rx="2.600" ry="1.600"/><ellipse cx="11" cy="-33" rx="2.600" ry="1.600"/><ellipse cx="0" cy="-30" rx="2.600" ry="1.600"/><ellipse cx="-16" cy="-27" rx="2.400" ry="1.500"/><ellipse cx="17" cy="-25" rx="2.400" ry="1.500"/></g></g>')
    b.add(Part((.6, .4, 1.04), (1.4, 1, 1.9), burger, shadow=False))
    parasol(b, .5, 1.72, (RED, "#fff"))
    parasol(b, 1.42, 1.72, ("#FFC93C", "#fff"))
    return b


def fan_shop():
    b = Building(3, 3)
    pad(b, "#DDD5C3", "#B0A58D")
    shop = b.box(.35, .35, 0, 2.65, 2.2, 1.25, "#FDF3DC", top="#D9C6A0")
    display = "".join(shirt(x, 44, 19, color, dark) for x, color, dark in ((20, "{club1}", "{club2}"), (39, "#fff", "#9DB4C8"), (58, "{club0}", "{club1}")))
    shop.left('<rect x="0" y="0" width="115" height="6" fill="#fff"/>' + window(9, 26, 60, 28, bars=0) + window(96, 26, 14, 28, bars=0)
              + door(75, shop.height, shop.height, 16, 34, glass=True))
    b.add(Part((.5, 2.2, .2), (1.7, 2.21, .8), on_left(.35, 2.2, 1.25, display), club=True, shadow=False))
    shop.right('<rect x="0" y="0" width="93" height="6" fill="#fff"/>' + window(10, 24, 28, 26, bars=1) + window(52, 24, 28, 26, bars=1) + flower_box(8, 51, 32) + flower_box(50, 51, 32))
    awning(b, .35, 2.65, 2.2, 1.1, .38, .22, 10, ("{club1}", "#fff"))
    awning(b, .4, 2.15, 2.65, 1.08, .26, .16, 8, ("{club1}", "#fff"), side="right")
    b.box(.29, .29, 1.25, 2.71, 2.26, 1.36, "#fff", top="#E8EDF2", shadow=False)
    # a scarf around a big shirt
    x, y = project(1.5, 1.3, 1.36)
    b.add(Part((1.1, .9, 1.36), (1.9, 1.7, 1.4), f'<ellipse cx="{number(x)}" cy="{number(y)}" rx="26" ry="10" fill="#12283A" fill-opacity=".25"/>' + pole(1.5, 1.3, 1.36, 1.75, 5, "#7D92A8"), shadow=False))
    b.add(Part((1.1, .9, 1.4), (1.9, 1.7, 2.6), shirt(x, y - 34, 62) + f'<text x="{number(x)}" y="{number(y - 20)}" font-size="23" font-weight="900" fill="#fff" text-anchor="middle">10</text>', club=True, shadow=False))
    bush(b, .5, 2.72, .15, "#FFD95A")
    bush(b, 2.35, 2.72, .15, "#FF8FA3")
    flagpole(b, 2.82, 2.82, 0, 1.5)
    return b


def office():
    b = Building(3, 3)
    pad(b, "#D5DADF", "#A3AEB9")
    tower = b.box(.45, .4, 0, 2.2, 2.1, 2.35, "#EEF3F8", top="#C9D5DF")
    floors = "".join(f'<rect x="4" y="{y}" width="WIDTH" height="17" fill="url(#glass)"/><path d="M4 {y + 1}hWIDTH" stroke="#17406E" stroke-opacity=".4" stroke-width="2"/>' for y in (10, 36, 62, 88))
    glare = '<path d="M12 10h16L8 60V30zM44 10h10L14 105V84z" fill="#fff" fill-opacity=".25"/>'
    for width, wall in ((tower.width, tower.left), (tower.depth, tower.right)):
        bars = "".join(f'<path d="M{x} 8v98" stroke="#EEF3F8" stroke-width="2.500"/>' for x in range(18, int(width) - 6, 14))
        wall(floors.replace("WIDTH", f"{width - 8:g}") + glare + bars)
    b.box(.4, .35, 2.35, 2.25, 2.15, 2.45, "#3A8FD9", top="#B9C8D6", shadow=False)
    lobby = b.box(1.0, 2.1, 0, 2.6, 2.6, .75, "#3A8FD9", top="#5CABEC")
    lobby.left('<rect x="4" y="9" width="72" height="28.500" fill="url(#glass)"/>' + "".join(f'<path d="M{x} 9v29" stroke="#fff" stroke-width="2"/>' for x in (4, 22, 40, 58, 76)) + door(31, lobby.height, lobby.height, 18, 26, glass=True))
    lobby.right(window(5, 10, 15, 18, bars=0))
    # a contract on the roof
    x, y = project(1.3, 1.25, 2.45)
    b.add(Part((.9, .9, 2.45), (1.7, 1.6, 3.3), f'<ellipse cx="{number(x)}" cy="{number(y)}" rx="20" ry="8" fill="#12283A" fill-opacity=".25"/><g transform="translate({number(x)} {number(y - 24)})"><path d="M-17-24h25l10 10v36h-35z" fill="#FFFEF6" stroke="#8A6A3A" stroke-width="2" stroke-linejoin="round"/><path d="M8-24v10h10z" fill="#E6CF9C"/>'
               '<path d="M-11-9h14M-11-2h22M-11 5h22M-11 12h10" stroke="#B99C63" stroke-width="3" stroke-linecap="round"/><circle cx="10" cy="14" r="6.500" fill="#E5484D"/><path d="M7 14l2.500 2.500 4-5" fill="none" stroke="#fff" stroke-width="2.200" stroke-linecap="round"/></g>', shadow=False))
    hedge(b, .45, 2.45, .95, 2.65)
    bush(b, 2.5, .9, .17)
    bush(b, 2.5, 1.5, .17, "#FFD95A")
    lamp(b, 2.8, 2.8)
    return b


def medical_centre():
    b = Building(3, 3)
    pad(b, "#DCE3E8", "#A9B6C1")
    house = b.box(.4, .35, 0, 2.65, 1.75, 1.3, "#F7FAFC", top="#D8E2EA")
    house.left('<path d="M0 58h113v7H0z" fill="#2EA8A0"/>' + windows((8, 36), 12, 20, 16) + windows((8, 36), 38, 20, 15) + window(92, 12, 14, 16, bars=0) + window(92, 38, 14, 15, bars=0))
    house.right('<path d="M0 58h70v7H0z" fill="#2EA8A0"/>' + windows((8, 40), 12, 20, 16) + windows((8, 40), 38, 20, 15))
    b.box(.34, .29, 1.3, 2.71, 1.81, 1.4, "#2EA8A0", top="#E9EFF4", shadow=False)
    b.box(1.6, 1.75, .62, 2.2, 2.3, .72, "#2EA8A0", top="#4CC4BB", shadow=False)
    b.add(Part((1.65, 1.75, 0), (2.15, 1.76, .6), on_left(1.65, 1.75, .62, door(2, 31, 31, 21, 28, glass=True)), shadow=False))
    for x in (1.65, 2.14):
        b.add(Part((x - .03, 2.2, 0), (x + .03, 2.26, .62), pole(x, 2.23, 0, .62, 2.6), shadow=False))
    # the sign on the roof: a heart with a plaster
    x, y = project(1.5, 1.05, 1.4)
    b.add(Part((1.1, .7, 1.4), (1.9, 1.4, 2.3), f'<ellipse cx="{number(x)}" cy="{number(y)}" rx="20" ry="8" fill="#12283A" fill-opacity=".25"/><g transform="translate({number(x)} {number(y - 25)})"><path d="M0 23C-16 11-25 2-25-9c0-14 18-18 25-6 7-12 25-8 25 6C25 2 16 11 0 23z" fill="#E5484D" stroke="#A92B33" stroke-width="2" stroke-linejoin="round"/>'
               '<path d="M-17-9c0-6 4-8.500 8-8.500" fill="none" stroke="#fff" stroke-opacity=".7" stroke-width="3.500" stroke-linecap="round"/><path d="M-3.500-12h7v7.500H11v7H3.500V10h-7V2.500H-11v-7h7.500z" fill="#fff"/></g>', shadow=False))
    van = b.box(.45, 2.25, .08, 1.3, 2.68, .5, "#fff", top="#F2F6F9")
    van.left('<path d="M0 10h42.500v4H0z" fill="#E5484D"/><rect x="31" y="2" width="9" height="6.500" rx="1" fill="url(#glass)"/><path d="M13 2.500h4v3h3v4h-3v3h-4v-3h-3v-4h3z" fill="#2EA8A0"/><circle cx="9" cy="21" r="4.300" fill="#27313E"/><circle cx="9" cy="21" r="1.800" fill="#C9D5DF"/><circle cx="34" cy="21" r="4.300" fill="#27313E"/><circle cx="34" cy="21" r="1.800" fill="#C9D5DF"/>')
    van.right('<rect x="2" y="2" width="17" height="8" rx="1" fill="url(#glass)"/><rect x="2" y="14" width="4" height="3" fill="#FFF3B0"/><rect x="15" y="14" width="4" height="3" fill="#FFF3B0"/>')
    b.box(1.05, 2.38, .5, 1.17, 2.56, .57, "#3A8FD9", shadow=False)
    bush(b, 2.5, 2.1, .17, "#fff")
    round_tree(b, 2.55, 2.62, .62)
    return b


def club_house():
    b = Building(4, 4)
    pad(b, "#DDD5C3", "#B0A58D")
    wing = b.box(.35, .35, 0, 2.4, 3.3, 1.2, CREAM)
    wing.left(bricks(wing.width, 0) + windows((10, 41, 72), 15, 20, 25) + flower_box(8, 43, 24) + flower_box(39, 43, 24) + flower_box(70, 43, 24) + '<path d="M0 54h103v6H0z" fill="#B98F5A"/>')
    wing.right(windows((10, 37), 15, 18, 25) + flower_box(8, 43, 22) + flower_box(35, 43, 22) + '<path d="M0 54h148v6H0z" fill="#B98F5A"/>')
    b.hip_roof(.35, .35, 2.4, 3.3, 1.2, 1.16, RED, rows=10)
    for y in (1.2, 2.3):  # dormers
        dormer = b.box(1.98, y, 1.55, 2.3, y + .42, 2.0, CREAM, shadow=False)
        dormer.right(window(4, 5, 13, 14, bars=1, sill=False))
        b.hip_roof(1.9, y, 2.3, y + .42, 2.0, .28, RED, over=.06, rows=3, eaves=.04)
    tower = b.box(2.4, .5, 0, 3.6, 1.75, 2.35, WHITE)
    tower.left(door(20, tower.height, tower.height, 20, 34, glass=True) + window(14, 54, 32, 18, bars=2))
    tower.right(window(10, 54, 17, 18) + window(36, 54, 17, 18) + window(10, 84, 17, 22) + window(36, 84, 17, 22))
    clock = '<circle cx="30" cy="26" r="16" fill="#1D5A9E"/><circle cx="30" cy="26" r="13.500" fill="#fff"/><path d="M30 17v9l6 4" fill="none" stroke="#1C2B3A" stroke-width="2.600" stroke-linecap="round" stroke-linejoin="round"/><path d="M30 14.500v2M30 35.500v2M18.500 26h2M39.500 26h2" stroke="#7D92A8" stroke-width="1.600"/>'
    tower.left(clock)
    tower.right(clock)
    b.hip_roof(2.4, .5, 3.6, 1.75, 2.35, .95, RED, rows=7)
    awning(b, 2.65, 3.35, 1.75, .9, .32, .14, 6, ("{club1}", "#fff"))
    x, y = project(3, 1.125, 3.36)
    b.add(Part((2.8, .9, 3.36), (3.2, 1.3, 4), ball(x, y - 8, 11), shadow=False))
    hedge(b, 2.55, 3.5, 3.1, 3.68)
    hedge(b, 3.5, 2.4, 3.68, 3.1)
    flagpole(b, 3.35, 3.35, 0, 2.3)
    bush(b, .55, 3.62, .16, "#FFD95A")
    bush(b, 1.2, 3.62, .16, "#FF8FA3")
    bush(b, 1.85, 3.62, .16, "#fff")
    bench(b, 2.6, 2.75)
    round_tree(b, 3.65, .3, .7)
    return b


def youth_academy():
    b = Building(4, 3)
    pad(b, "#E1D9C6", "#B5A88E")
    school = b.box(.35, .35, 0, 3.6, 1.6, 1.35, "#FFD98F", top="#E9C27A")
    school.left(windows((8, 36, 106, 134), 14, 19, 18) + windows((8, 36, 106, 134), 42, 19, 16) + '<path d="M0 62h163v6H0z" fill="#C98B4E"/>')
    school.right(windows((8, 36), 14, 19, 18) + windows((8, 36), 42, 19, 16) + '<path d="M0 62h63v6H0z" fill="#C98B4E"/>')
    b.hip_roof(.35, .35, 3.6, 1.6, 1.35, .72, BLUE, rows=7)
    porch = b.box(1.5, 1.6, 0, 2.35, 1.95, 1.62, "#FFF3D6")
    porch.left(door(12, porch.height, porch.height, 19, 32, glass=True) + '<circle cx="21.500" cy="26" r="12" fill="#3A8FD9"/>' + ball(21.5, 26, 9.5))
    b.gable_roof(1.5, 1.1, 2.35, 1.95, 1.62, .5, BLUE, "#FFF3D6")
    # a small court with children
    b.ground += on_ground(.3, 2.1, '<rect width="60" height="38" rx="2" fill="#E98B55"/><rect x="3" y="3" width="54" height="32" fill="none" stroke="#fff" stroke-width="1.800"/><path d="M30 3v32" stroke="#fff" stroke-width="1.800"/><circle cx="30" cy="19" r="7" fill="none" stroke="#fff" stroke-width="1.800"/>')
    person(b, .62, 2.42, "#FFC93C", "#5A331A", scale=.8)
    person(b, 1.22, 2.6, "#6CC24A", "#2B2B2B", "#A8704A", scale=.8)
    x, y = project(.95, 2.52)
    b.add(Part((.9, 2.48, 0), (1, 2.56, .1), ball(x, y - 3, 3.2), shadow=False))
    flagpole(b, 3.7, 2.75, 0, 1.7)
    hedge(b, 2.55, 2.62, 3.45, 2.78)
    round_tree(b, 3.1, 2.2, .62)
    return b


def car_park():
    b = Building(4, 3)
    pad(b, "#7C8896", "#5B6673", slabs=False)
    lines = "".join(f"M{x} 8v50M{x} 92v50" for x in range(12, 190, 25))
    b.ground += on_ground(0, 0, f'<path d="{lines}" stroke="#fff" stroke-width="2" stroke-opacity=".9"/><path d="M14 75h26M64 75h26M114 75h26" stroke="#FFD95A" stroke-width="2.500"/><path d="M156 75h22m-7-6l7 6-7 6" fill="none" stroke="#fff" stroke-width="3"/>')
    colors = ["#E5484D", "#F7F9FC", "#FFC93C", "#3A8FD9", "#5DB845", "#8A5AC2", "#F2870A", "#4E6378"]
    for i, slot in enumerate((0, 1, 3, 4, 6)):
        car(b, .29 + slot * .5, .25, colors[i], along="y")
    for i, slot in enumerate((0, 2, 3, 5)):
        car(b, .29 + slot * .5, 1.93, colors[(i + 5) % 8], along="y")
    booth = b.box(3.45, 2.3, 0, 3.85, 2.75, .7, "#FFC93C", top="#FFE08A")
    booth.left(window(3, 6, 14, 13, bars=0))
    booth.right(window(4, 6, 14, 13, bars=0))
    b.box(3.4, 2.25, .7, 3.9, 2.8, .78, "#E5484D", shadow=False)
    x, y = project(.2, 2.8)
    b.add(Part((.15, 2.75, 0), (.25, 2.85, 1.3), pole(.2, 2.8, 0, 1.0, 2.600) + f'<rect x="{number(x - 11)}" y="{number(y - 68)}" width="22" height="22" rx="4" fill="#fff"/><rect x="{number(x - 9.5)}" y="{number(y - 66.5)}" width="19" height="19" rx="3" fill="#2F86D6"/><text x="{number(x)}" y="{number(y - 51)}" font-size="17" font-weight="900" fill="#fff" text-anchor="middle">P</text>'))
    return b


def grass_court(b, x0, y0, x1, y1, stripes=8, lines=""):
    w, d = (x1 - x0) * CELL, (y1 - y0) * CELL
    bands = "".join(f'<rect x="{w * i / stripes:g}" width="{w / stripes:g}" height="{d:g}" fill="{("#63B84E", "#72C75B")[i % 2]}"/>' for i in range(stripes))
    b.ground += on_ground(x0, y0, bands + f'<g fill="none" stroke="#fff" stroke-width="2">{lines}</g>')


def small_goal(b, x, y, along="y", width=.8, height=.42, depth=.22, out=-1):
    """Its mouth is at x (or y); the net lies behind."""
    back = x + depth * out if along == "y" else y + depth * out
    if along == "y":
        posts = [(x, y, 0), (x, y, height), (x, y + width, height), (x, y + width, 0)]
        rear = [(back, y, 0), (back, y + width, 0)]
        low, high = (min(x, back), y, 0), (max(x, back), y + width, height)
    else:
        posts = [(x, y, 0), (x, y, height), (x + width, y, height), (x + width, y, 0)]
        rear = [(x, back, 0), (x + width, back, 0)]
        low, high = (x, min(y, back), 0), (x + width, max(y, back), height)
    net = ""
    for i in range(9):
        t = i / 8
        net += line(between(posts[1], posts[2], t), between(rear[0], rear[1], t))
    for t in (.2, .4, .6, .8, 1):
        net += line(between(posts[1], rear[0], t), between(posts[2], rear[1], t))
    for side, foot in ((posts[1], rear[0]), (posts[2], rear[1])):
        base = posts[0] if side is posts[1] else posts[3]
        for t in (.25, .5, .75):
            net += line(between(side, foot, t), between(base, foot, t)) + line(between(base, foot, t), between(base, side, 1 - t))
    frame = points(posts)
    b.add(Part(low, high, polygon([posts[1], posts[2], rear[1], rear[0]], "#fff", ' fill-opacity=".22"') + f'<path d="{net}" stroke="#fff" stroke-opacity=".75" stroke-width=".9"/><polyline points="{frame}" fill="none" stroke="#8FA3B5" stroke-width="4.200" stroke-linejoin="round" stroke-linecap="round"/><polyline points="{frame}" fill="none" stroke="#fff" stroke-width="3" stroke-linejoin="round" stroke-linecap="round"/>'))


def line(a, b):
    (ax, ay), (bx, by) = project(*a), project(*b)
    return f"M{number(ax)} {number(ay)}L{number(bx)} {number(by)}"


def cone(b, x, y):
    sx, sy = project(x, y)
    b.add(Part((x - .04, y - .04, 0), (x + .04, y + .04, .13), f'<path d="M{number(sx - 4.5)} {number(sy)}l3.400-9h2.200l3.400 9q-4.500 2.400-9 0z" fill="#F2870A"/><path d="M{number(sx - 3)} {number(sy - 3.6)}q3 1.500 6 0l-.9-2.500q-2.100 1-4.200 0z" fill="#fff"/>', shadow=False))


def training_ground():
    b = Building(5, 4)
    pad(b, "#6FBF58", "#4E8F3E", slabs=False)
    grass_court(b, .35, .35, 4.65, 2.95, 8, '<rect x="5" y="5" width="205" height="120"/><path d="M107.500 5v120M5 35h32v60H5M210 35h-32v60h32"/><circle cx="107.500" cy="65" r="18"/>')
    small_goal(b, .47, 1.25, "y", .8, out=-1)
    small_goal(b, 4.53, 1.25, "y", .8, out=1)
    for i in range(5):
        cone(b, 1.5 + i * .32, 2.2 + (i % 2) * .12)
    person(b, 1.05, 2.3, "#FFC93C", "#4A2E1C")
    person(b, 3.5, 1.2, "#FFC93C", "#1F1F1F", "#9A6240")
    person(b, 2.9, 2.2, "#F2870A", "#C98B3A")
    x, y = project(1.25, 2.35)
    b.add(Part((1.2, 2.3, 0), (1.3, 2.4, .1), ball(x, y - 3, 3.4), shadow=False))
    hut = b.box(.4, 3.2, 0, 2.1, 3.75, .72, CREAM)
    hut.left(door(9, hut.height, hut.height, 13, 25) + windows((30, 56), 8, 18, 14))
    hut.right(window(6, 8, 14, 14, bars=0))
    b.hip_roof(.4, 3.2, 2.1, 3.75, .72, .36, BLUE, rows=4, over=.09, eaves=.06)
    bench(b, 2.5, 3.35)
    bench(b, 3.25, 3.35)
    flagpole(b, 4.7, 3.7, 0, 1.5)
    return b


# Decoration
def floodlight():
    b = Building(1, 1)
    b.box(.3, .3, 0, .7, .7, .12, "#C9D2DA")
    x, y = project(.5, .5, 4.1)
    _, foot = project(.5, .5, .12)
    lattice = "".join(f"M{number(x - 4.5)} {number(foot - i * 15)}l9-15M{number(x + 4.5)} {number(foot - i * 15)}l-9-15" for i in range(12))
    mast = (f'<path d="{lattice}" stroke="#7D92A8" stroke-width="1.600"/><path d="M{number(x - 5.5)} {number(foot)}L{number(x - 3.5)} {number(y)}M{number(x + 5.5)} {number(foot)}L{number(x + 3.5)} {number(y)}" stroke="#DCE6EF" stroke-width="3"/><path d="M{number(x + 5.5)} {number(foot)}L{number(x + 3.5)} {number(y)}" stroke="#8FA3B5" stroke-width="3"/>')
    lamps = "".join(f'<circle cx="{8 + c * 12.5}" cy="{8 + r * 12}" r="5" fill="#FFFBE6" stroke="#C9A84A" stroke-width="1"/><circle cx="{6.5 + c * 12.5}" cy="{6.5 + r * 12}" r="1.700" fill="#fff"/>' for r in range(3) for c in range(4))
    head = f'<g transform="translate({number(x - 27)} {number(y - 42)}) skewY(8)"><rect x="3" y="2" width="53.500" height="40" rx="4" fill="#2E4257"/><rect width="53.500" height="40" rx="4" fill="#4E6682"/>{lamps}</g><circle cx="{number(x)}" cy="{number(y - 18)}" r="52" fill="url(#shine)"/>'
    b.add(Part((.4, .4, .12), (.6, .6, 5.4), mast + head, shadow=False))
    return b


def statue():
    b = Building(1, 1)
    pad(b, "#DDD5C3", "#B0A58D")
    b.box(.2, .2, 0, .8, .8, .16, "#D9DEE4")
    block = b.box(.28, .28, .16, .72, .72, .72, "#EEF1F4", top="#F9FBFC")
    block.left('<rect x="4" y="9" width="14" height="10" rx="1" fill="url(#gold)"/>')
    x, y = project(.5, .5, .72)
    figure = ('<g stroke="#9A5E00" stroke-width="1.400" stroke-linejoin="round" fill="url(#gold)"><path d="M-2-20l-9 9-9-3 1-4 7 1 6-8zM-4-22l3 12-3 11h6l3-11 2-11z"/><path d="M-7-42c2-3 12-3 14 0l2 12-3 9H-5l-3-9z"/><path d="M7-42l11-10-3-3-11 9zM-7-42l-10 6 3 10 3-1-1-7 7-4z"/><circle cy="-50" r="6.500"/></g>'
              '<path d="M-4-39c-1 4-1 9 0 14" fill="none" stroke="#fff" stroke-opacity=".8" stroke-width="2" stroke-linecap="round"/><circle cx="-2" cy="-52" r="1.800" fill="#fff" fill-opacity=".9"/>')
    b.add(Part((.35, .35, .72), (.65, .65, 1.9), f'<g transform="translate({number(x)} {number(y)})"><ellipse rx="12" ry="5" fill="#9A5E00" fill-opacity=".35"/>{figure}</g>' + ball(x - 21, y - 20, 5.5)))
    return b


def water(time):
    """The fountain's jets and the rings below them."""
    drops = ""
    for side in range(8):
        angle = math.pi / 4 * side + .2
        dx, dy = math.cos(angle) * 30, math.sin(angle) * 15
        for i in range(5):
            u = (i + time) / 5
            drops += f'<circle cx="{number(dx * u)}" cy="{number(-48 + dy * u + 70 * u * u - 28 * u)}" r="{number(1.9 - u * .7)}"/>'
    rings = "".join(f'<ellipse cy="-6" rx="{number(12 + 26 * (i + time) / 3)}" ry="{number(6 + 12 * (i + time) / 3)}" stroke-opacity="{number(.75 - .7 * (i + time) / 3)}"/>' for i in range(3))
    return f'<g fill="none" stroke="#fff" stroke-width="1.500">{rings}</g><path d="M-6-8l2-20h8l2 20q-6 3.500-12 0z" fill="#E4EAEF"/><path d="M1-6.500l1-21.500h2l2 20q-2.500 1.300-5 1.500z" fill="#A9B8C6"/><g fill="#E6F9FF" fill-opacity=".92">{drops}</g>'


def fountain(untidy=False):
    b = Building(2, 2)
    pad(b, "#DDD5C3", "#B0A58D")
    x, y = project(1, 1)
    basin = ('<ellipse cy="3" rx="46" ry="23" fill="#8FA0B0"/><ellipse cy="-5" rx="46" ry="23" fill="#EEF2F5"/><path d="M-46-5v8a46 23 0 0 0 92 0v-8a46 23 0 0 1-92 0z" fill="#C3CED8"/><path d="M10 17.400a46 23 0 0 0 36-14.400v-8a46 23 0 0 1-36 14.400z" fill="#1C2358" fill-opacity=".2"/>'
             '<ellipse cy="-6" rx="40" ry="19.500" fill="#2B8CCB"/><ellipse cy="-4.500" rx="39" ry="18" fill="url(#water)"/>')
    if untidy:  # leaves, algae, a lost cup, and the coins that people throw
        basin += '<ellipse cy="-4.500" rx="39" ry="18" fill="#7FA83C" fill-opacity=".72"/>'
        for i in range(16):
            angle, far = i * 2.4, 14 + i * 7 % 20
            basin += f'<path d="M-4 0q4-4 8 0-4 4-8 0z" transform="translate({number(math.cos(angle) * far)} {number(math.sin(angle) * far * .45 - 4)}) rotate({i * 47})" fill="{("#C9762E", "#8A5A2E", "#E0A030")[i % 3]}"/>'
        basin += '<path d="M-25-4l2 8h5l2-8z" fill="#fff"/><path d="M-25.500-4.500h10" stroke="#E5484D" stroke-width="2"/><g fill="url(#gold)" stroke="#B97800" stroke-width=".6"><ellipse cx="17" cy="5" rx="3" ry="1.700"/><ellipse cx="22" cy="2" rx="3" ry="1.700"/><ellipse cx="11" cy="7.500" rx="3" ry="1.700"/></g>'
    column = ('<path d="M-6-8l2-20h8l2 20q-6 3.500-12 0z" fill="#E4EAEF"/><path d="M1-6.500l1-21.500h2l2 20q-2.500 1.300-5 1.500z" fill="#A9B8C6"/><ellipse cy="-28" rx="18" ry="8.500" fill="#C3CED8"/><ellipse cy="-31" rx="18" ry="8.500" fill="#F4F7F9"/><ellipse cy="-31" rx="14" ry="6.200" fill="url(#water)"/>')
    b.add(Part((.1, .1, 0), (1.9, 1.9, .9), f'<g transform="translate({number(x)} {number(y)})">{basin}{column}{ball(0, -42, 10)}</g>', shadow=False))
    b.add(Part((.1, .1, .9), (1.9, 1.9, 1), f'<g transform="translate({number(x)} {number(y)})">{water(.3)}</g>', shadow=False, moves=True))
    b.moving.append((x, y, 62, water, False))
    for place in ((.18, 1.82), (1.82, .18), (1.82, 1.82)):
        bush(b, *place, .13, "#FF8FA3")
    return b


def tree():
    b = Building(1, 1)
    round_tree(b, .5, .5, 1.15)
    return b


ALL = {"club_house": club_house, "training_ground": training_ground, "youth_academy": youth_academy, "car_park": car_park,
       "snack_bar": snack_bar, "fan_shop": fan_shop, "office": office, "medical_centre": medical_centre,
       "floodlight": floodlight, "statue": statue, "fountain": fountain, "tree": tree}
