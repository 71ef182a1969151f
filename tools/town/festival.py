"""What comes to the club for a few days and draws a crowd."""
import math

from details import awning, ball, parasol, person, planks, pole, window
from isometric import CELL, Building, Part, number, on_ground, on_left, polygon, project, tone
from shops import on_roof

GAY = ("#E5484D", "#FFC93C", "#3A8FD9", "#5DB845", "#F2870A", "#8A5AC2")


HORSE = ('<path d="M0-44v46" stroke="url(#gold)" stroke-width="2.200"/><path d="M-9-12q2-6 9-5l5-7 5 1 2 5-5 2-2 6-1 5-2 6h-2.500l.5-6h-6l-2 6h-2.500l.5-8z" fill="#fff" stroke="#1C2B3A" stroke-opacity=".4"/><path d="M-9-11q-5 1-5 7" stroke="#fff" stroke-width="2.600" fill="none" stroke-linecap="round"/><path d="M-3-18h6v4h-6z" fill="#E5484D"/>')


def carousel_horses(time):
    """They run around the pole, up and down."""
    places = []
    for i in range(6):
        angle = 2 * math.pi * (i + time) / 6
        x, y = 1 + .58 * math.cos(angle), 1 + .58 * math.sin(angle)
        places.append((x + y, x, y, i))
    out, (cx, cy) = "", project(1, 1)
    for _, x, y, i in sorted(places):
        sx, sy = project(x, y, .24)
        flip = -1 if math.cos(2 * math.pi * (i + time) / 6) + math.sin(2 * math.pi * (i + time) / 6) > 0 else 1
        out += f'<g transform="translate({number(sx - cx)} {number(sy - cy + 3 * math.sin(math.pi * (i + time)))}) scale({-flip * .95} .95)">{HORSE}</g>'
    return out


def disc(x, y, z, r, fill, more=""):
    sx, sy = project(x, y, z)
    return f'<ellipse cx="{number(sx)}" cy="{number(sy)}" rx="{number(r * CELL * 1.414)}" ry="{number(r * CELL * .707)}" fill="{fill}"{more}/>'


def tent(x, y, z, r, height, colors, panels=12):
    """A round roof of coloured panels."""
    top, found = (x, y, z + height), []
    for i in range(panels):
        a, b = 2 * math.pi * i / panels, 2 * math.pi * (i + 1) / panels
        face = [(x + r * math.cos(a), y + r * math.sin(a), z), (x + r * math.cos(b), y + r * math.sin(b), z), top]
        middle = (a + b) / 2
        found.append((math.cos(middle) + math.sin(middle), polygon(face, tone(colors[i % len(colors)], 1 - .1 * math.cos(middle) + .07 * math.sin(middle)))))
    return "".join(svg for _, svg in sorted(found))


def carousel():
    b = Building(2, 2)
    b.ground += disc(1, 1, 0, .95, "#2F5E2A", ' fill-opacity=".45"')
    b.add(Part((.15, .15, 0), (1.85, 1.85, .24), disc(1, 1, .02, .84, "#B92D35") + f'<path d="M{number(-.84 * 70.7)} {number(50 - 12)}v11h{number(.84 * 141.4)}v-11z" fill="#B92D35"/>' + disc(1, 1, .24, .84, "#FFE9B8") + disc(1, 1, .24, .76, "#FFD98A"), shadow=False))
    cx, cy = project(1, 1)
    b.add(Part((.85, .85, .24), (1.15, 1.15, 1.3), f'<rect x="{number(cx - 10)}" y="{number(cy - 68)}" width="20" height="58" fill="#FFF3D0"/><rect x="{number(cx + 2)}" y="{number(cy - 68)}" width="8" height="58" fill="#E0B468"/>'
               + "".join(f'<path d="M{number(cx - 10)} {number(cy - y)}l20-9" stroke="#E5484D" stroke-width="4"/>' for y in (14, 28, 42, 56)), shadow=False))
    b.add(Part((.3, .3, .25), (1.7, 1.7, 1.25), f'<g transform="translate({number(cx)} {number(cy)})">{carousel_horses(.3)}</g>', shadow=False, moves=True))
    b.moving.append((cx, cy, 74, carousel_horses, False))
    scallops = "".join(f'<path d="M{number(cx + 66 * math.cos(t) - 7)} {number(cy - 65 + 33 * math.sin(t))}a7 8 0 0 0 14 0z" fill="{GAY[i % 2]}"/>' for i, t in enumerate(math.pi * (k + .5) / 12 for k in range(1, 11)))
    b.add(Part((.1, .1, 1.26), (1.9, 1.9, 2.2), tent(1, 1, 1.3, .94, .78, ("#E5484D", "#FFF6E2")) + scallops
               + f'<path d="M{number(cx)} {number(cy - 104)}v-16" stroke="url(#gold)" stroke-width="2.600"/><path d="M{number(cx)} {number(cy - 120)}l14 4.500-14 4.500z" fill="#3A8FD9"/>', shadow=False))
    return b


def air_balloon():
    b = Building(2, 2)
    b.ground += disc(1, 1, 0, .8, "#4E8F3E", ' fill-opacity=".45"')
    basket = b.box(.78, .78, .1, 1.22, 1.22, .52, "#C98B4E", top="#5E3A1E")
    for wall, width in ((basket.left, basket.width), (basket.right, basket.depth)):
        wall(planks(width, basket.height, 4, .3) + f'<path d="M0 2h{width:g}" stroke="#8A5A34" stroke-width="4"/>')
    person(b, .98, .98, "#E5484D", "#5A331A", z=.28, scale=.9)
    cx, cy = project(1, 1, 3.55)
    ropes = "".join(f'<path d="M{number(project(x, y, .52)[0])} {number(project(x, y, .52)[1])}L{number(cx + dx)} {number(cy + 72)}" stroke="#8A5A34" stroke-width="1.500"/>' for x, y, dx in ((.78, 1.22, -15), (1.22, 1.22, 0), (1.22, .78, 15)))
    shape = "M0-66C46-66 66-34 62-4 59 26 30 48 17 74H-17C-30 48-59 26-62-4-66-34-46-66 0-66z"
    stripes = "".join(f'<path d="M0-66C{a * 1.05:g}-66 {a * 1.5:g}-30 {a * 1.4:g}-2 {a * 1.3:g} 28 {a * .55:g} 50 {a * .38:g} 74H{c * .38:g}C{c * .55:g} 50 {c * 1.3:g} 28 {c * 1.4:g}-2 {c * 1.5:g}-30 {c * 1.05:g}-66 0-66z" fill="{color}"/>'
                      for a, c, color in ((-44, -28, "#E5484D"), (-28, -10, "#FFC93C"), (-10, 10, "#fff"), (10, 28, "#FFC93C"), (28, 44, "#E5484D")))
    balloon = (f'<path d="{shape}" fill="#E5484D"/>{stripes}<circle cy="-6" r="21" fill="#fff"/>{ball(0, -6, 18)}<path d="{shape}" fill="url(#roundness)"/>'
               '<path d="M-34-44q8-12 22-14" stroke="#fff" stroke-opacity=".8" stroke-width="6" fill="none" stroke-linecap="round"/>')
    b.add(Part((.5, .5, .55), (1.5, 1.5, 4.9), f'<defs><linearGradient id="roundness"><stop offset=".45" stop-color="#1C2358" stop-opacity="0"/><stop offset="1" stop-color="#1C2358" stop-opacity=".32"/></linearGradient></defs>{ropes}<g transform="translate({number(cx)} {number(cy)})">{balloon}</g>', shadow=False))
    for x, y in ((.3, 1.5), (1.5, .3), (1.55, 1.6)):
        b.box(x, y, 0, x + .16, y + .16, .12, "#8FA3B5")
    return b


def stage():
    b = Building(3, 3)
    b.ground += on_ground(0, 0, '<rect x="6" y="6" width="138" height="138" rx="10" fill="#4E8F3E" fill-opacity=".5"/>')
    floor = b.box(.3, .3, 0, 2.7, 1.6, .34, "#33415A", top="#C98B4E")
    floor.top(planks(floor.width, floor.depth, 8, .2))
    floor.left('<path d="M0 4h120" stroke="#FFC93C" stroke-width="3"/>')
    back = b.box(.35, .3, .34, 2.65, .42, 1.75, "#4B4190", top="#6B5FB5", shadow=False)
    rays = "".join(f'<path d="M57 78L{x} 0h12z" fill="{GAY[i % 6]}" fill-opacity=".75"/>' for i, x in enumerate(range(-10, 120, 17)))
    back.left(f'<clipPath id="stage"><path d="M0 0h115v70H0z"/></clipPath><g clip-path="url(#stage)">{rays}</g><circle cx="57" cy="26" r="17" fill="#FFE37A"/>' + ball(57, 26, 13))
    for x, shirt, hair, tool in ((.85, "#E5484D", "#2B1B17", 1), (1.5, "#FFF6E2", "#D9A441", 0), (2.15, "#5DB845", "#5A331A", 1)):
        person(b, x, .95, shirt, hair, z=.34, scale=1.15)
        sx, sy = project(x, 1.02, .34)
        what = ('<path d="M-11-9l20-10" stroke="#5E3A1E" stroke-width="2.800" stroke-linecap="round"/><ellipse cx="-8" cy="-10" rx="7" ry="5" transform="rotate(-26 -8 -10)" fill="#F2870A" stroke="#8A4A12"/>' if tool
                else '<path d="M9 2v-22" stroke="#7D92A8" stroke-width="1.700"/><circle cx="8" cy="-21" r="2.800" fill="#27313E"/>')
        b.add(Part((x - .08, 1.02, .34), (x + .08, 1.06, .9), f'<g transform="translate({number(sx)} {number(sy)})">{what}</g>', shadow=False))
    for x in (.32, 2.32):
        tower = b.box(x, 1.2, .34, x + .36, 1.52, 1.25, "#27313E", shadow=False)
        tower.left("".join(f'<circle cx="9" cy="{y}" r="6.500" fill="#4E6682"/><circle cx="9" cy="{y}" r="3" fill="#1C2B3A"/>' for y in (9, 24, 38)))
    for x in (.3, 2.7):
        b.add(Part((x - .04, 1.55, 0), (x + .04, 1.62, 2.15), pole(x, 1.58, 0, 2.15, 4)))
    beam = b.box(.2, 1.5, 2.1, 2.8, 1.64, 2.25, "#8FA3B5", shadow=False)
    beam.left("".join(f'<circle cx="{x}" cy="5" r="4.600" fill="{color}"/><circle cx="{x - 1}" cy="4" r="1.500" fill="#fff"/>' for x, color in zip(range(14, 130, 20), GAY)))
    for i in range(11):  # those who dance before it
        person(b, .45 + i % 6 * .42 + (i // 6) * .2, 1.95 + (i // 6) * .42, GAY[(i * 5) % 6], ("#5A331A", "#2B1B17", "#D9A441")[i % 3], ("#F2C79B", "#A9693F")[i % 4 == 1])
    return b


def popcorn_cart():
    b = Building(1, 1)
    b.ground += on_ground(0, 0, '<rect x="7" y="9" width="36" height="32" rx="8" fill="#4E8F3E" fill-opacity=".45"/>')
    cart = b.box(.2, .28, .16, .8, .72, .5, "#E5484D", top="#FFE9B8")
    cart.left("".join(f'<rect x="{x}" width="4" height="17" fill="#fff"/>' for x in range(3, 30, 8)))
    glass = b.box(.26, .32, .5, .74, .68, .98, "#CDEDFC", top="#FFC93C", shadow=False)
    corn = "".join(f'<circle cx="{2 + i * 5 % 21}" cy="{23 - i // 5 * 3.4 - i % 2:g}" r="2.700" fill="{("#FFF6E2", "#FFE08A")[i % 2]}"/>' for i in range(20))
    glass.left(corn).right(f'<g transform="scale(.72 1)">{corn}</g>')
    for i, (x, y) in enumerate(((.32, .74), (.72, .74))):
        sx, sy = project(x, y, .13)
        b.add(Part((x - .08, y, 0), (x + .08, y + .03, .28), f'<circle cx="{number(sx)}" cy="{number(sy)}" r="7" fill="#fff" stroke="#B97800" stroke-width="2.200"/><path d="M{number(sx - 6)} {number(sy)}h12M{number(sx)} {number(sy - 6)}v12" stroke="#B97800" stroke-width="1.400"/>', shadow=False))
    cx, cy = project(.5, .5, 1.12)
    b.add(Part((.1, .1, 1), (.9, .9, 1.5), pole(.5, .5, .98, 1.15, 3) + tent(.5, .5, 1.12, .44, .3, ("#E5484D", "#fff"), 8) + f'<circle cx="{number(cx)}" cy="{number(cy - 17)}" r="2.600" fill="url(#gold)"/>', shadow=False))
    return b


def goal_wall():
    b = Building(2, 1)
    b.ground += on_ground(0, 0, '<rect x="4" y="5" width="92" height="40" rx="5" fill="#6FBF58"/><rect x="4" y="30" width="92" height="15" rx="5" fill="#63B84E"/>')
    for x in (.18, 1.82):
        b.add(Part((x - .03, .1, 0), (x + .03, .2, .9), f'<path d="M{number(project(x, .2)[0])} {number(project(x, .2)[1])}L{number(project(x, .05)[0])} {number(project(x, .05)[1])}" stroke="#8FA3B5" stroke-width="3"/>', shadow=False))
    wall = b.box(.1, .2, .05, 1.9, .3, 1.3, "{club1}", club=True)
    wall.left('<rect x="3" y="3" width="84" height="56.500" rx="3" fill="none" stroke="#fff" stroke-width="3"/>')
    holes = '<circle cx="24" cy="42" r="11.500" fill="#fff"/><circle cx="24" cy="42" r="9" fill="#22364A"/><circle cx="66" cy="20" r="11.500" fill="#fff"/><circle cx="66" cy="20" r="9" fill="#22364A"/><path d="M17 47a9 9 0 0 0 14 0q-7-4-14 0zM59 25a9 9 0 0 0 14 0q-7-4-14 0z" fill="#6FBF58"/>'
    b.add(Part((.1, .3, .05), (1.9, .31, 1.3), on_left(.1, .3, 1.3, holes), shadow=False))
    person(b, 1.25, .8, "#FFC93C", "#5A331A")
    x, y = project(1.02, .72)
    b.add(Part((.98, .7, 0), (1.08, .78, .1), ball(x, y - 4, 4.5), shadow=False))
    return b


def food_truck():
    b = Building(3, 2)
    b.ground += on_ground(0, 0, '<rect x="6" y="6" width="138" height="88" rx="10" fill="#4E8F3E" fill-opacity=".5"/>')
    body = b.box(.3, .45, .16, 2.2, 1.15, 1.2, "#F2870A", top="#FFB95A")
    body.left('<path d="M0 36h95v6H0z" fill="#fff"/><rect x="14" y="9" width="56" height="20" rx="2" fill="#5A3A22"/><rect x="16" y="11" width="52" height="18" fill="#FFE9A8"/><circle cx="33" cy="20" r="4.500" fill="#A9693F"/><path d="M28.500 19.500c0-7 9-7 9 0z" fill="#fff"/><path d="M27 29c0-6 12-6 12 0z" fill="#fff"/><path d="M48 26h14v3H48zM50 22h10v3H50z" fill="#B97A42"/>'
              '<circle cx="18" cy="50" r="7.500" fill="#27313E"/><circle cx="18" cy="50" r="3" fill="#C9D5DF"/><circle cx="80" cy="50" r="7.500" fill="#27313E"/><circle cx="80" cy="50" r="3" fill="#C9D5DF"/>')
    body.right('<path d="M0 36h35v6H0z" fill="#fff"/>')
    cab = b.box(2.2, .5, .16, 2.7, 1.1, .85, "#FFC93C", top="#FFE08A")
    cab.left('<rect x="4" y="4" width="15" height="13" rx="2" fill="url(#glass)"/>').right('<rect x="3" y="4" width="24" height="14" rx="2" fill="url(#glass)"/><rect x="3" y="25" width="6" height="4" rx="1" fill="#FFF3B0"/><rect x="21" y="25" width="6" height="4" rx="1" fill="#FFF3B0"/>')
    awning(b, .52, 1.72, 1.15, 1.12, .34, .1, 8, ("#fff", "#3E9A52"))
    dog = ('<g transform="translate(0 -12) rotate(-8)"><rect x="-27" y="-9" width="54" height="18" rx="9" fill="#E39A48" stroke="#A86A22" stroke-width="1.600"/><rect x="-31" y="-13" width="62" height="13" rx="6.500" fill="#C9502F" stroke="#8A2E18" stroke-width="1.400"/><path d="M-26-8q4-5 8 0t8 0 8 0 8 0 8 0 7 0" fill="none" stroke="#FFD95A" stroke-width="3" stroke-linecap="round"/><rect x="-27" y="-2" width="54" height="11" rx="5.500" fill="#F0B468"/></g>')
    on_roof(b, 1.2, .8, 1.2, dog, wide=24)
    person(b, .85, 1.6, "#3A8FD9", "#5A331A")
    person(b, 1.2, 1.68, "#E5484D", "#D9A441")
    parasol(b, 2.2, 1.55, ("#F2870A", "#fff"))
    return b


def cabins():
    out = ""
    for i in range(8):
        t = 2 * math.pi * (i + .25) / 8
        x, y = 58 * math.cos(t), 58 * math.sin(t)
        out += (f'<g transform="translate({number(x)} {number(y + x * .5)})"><path d="M0 0v5" stroke="#33415A" stroke-width="2"/><path d="M-9 5h18l-2 13H-7z" fill="{GAY[i % 6]}" stroke="#1C2B3A" stroke-opacity=".35"/><path d="M-10 5q10-9 20 0z" fill="#fff"/>'
                f'<circle cx="0" cy="8" r="2.600" fill="#F2C79B"/></g>')
    return out


def ferris_wheel():
    b = Building(3, 2)
    b.ground += on_ground(0, 0, '<rect x="8" y="8" width="134" height="84" rx="10" fill="#4E8F3E" fill-opacity=".5"/>')
    b.box(.3, .5, 0, 2.7, 1.4, .12, "#D9DEE4", top="#F2F5F7")
    cx, cy = project(1.5, .95, 1.85)
    legs = "".join(f'<path d="M{number(cx)} {number(cy)}L{number(project(x, y, .12)[0])} {number(project(x, y, .12)[1])}" stroke="{color}" stroke-width="5" stroke-linecap="round"/>' for x, y, color in ((.9, .62, "#8FA3B5"), (2.1, .62, "#8FA3B5")))
    front = "".join(f'<path d="M{number(cx)} {number(cy)}L{number(project(x, y, .12)[0])} {number(project(x, y, .12)[1])}" stroke="#F7F9FC" stroke-width="5" stroke-linecap="round"/>' for x, y in ((.9, 1.28), (2.1, 1.28)))
    spokes = "".join(f'M0 0L{number(58 * math.cos(math.pi * i / 8))} {number(58 * math.sin(math.pi * i / 8))}M0 0L{number(-58 * math.cos(math.pi * i / 8))} {number(-58 * math.sin(math.pi * i / 8))}' for i in range(8))
    bulbs = "".join(f'<circle cx="{number(58 * math.cos(math.pi * i / 12))}" cy="{number(58 * math.sin(math.pi * i / 12))}" r="2.300" fill="{("#FFE37A", "#fff")[i % 2]}"/>' for i in range(24))
    rim = f'<g transform="matrix(1 .5 0 1 0 0)"><circle r="58" fill="none" stroke="#B92D35" stroke-width="6"/><circle r="58" fill="none" stroke="#E5484D" stroke-width="3.500"/><path d="{spokes}" stroke="#F2A900" stroke-width="2"/><circle r="30" fill="none" stroke="#F2A900" stroke-width="2"/>{bulbs}</g>'
    b.add(Part((.35, .6, .12), (2.65, .9, 3.1), legs + f'<g transform="translate({number(cx)} {number(cy)})">{rim}</g>', shadow=False))
    b.add(Part((.35, .9, .12), (2.65, .98, 3.1), f'<g transform="translate({number(cx)} {number(cy)})">{cabins()}</g>', shadow=False))
    b.add(Part((.85, 1.2, .12), (2.15, 1.32, 1.9), front + f'<circle cx="{number(cx)}" cy="{number(cy)}" r="9" fill="url(#gold)" stroke="#9A5E00" stroke-width="1.600"/>', shadow=False))
    booth = b.box(.3, 1.5, 0, .72, 1.85, .6, "#3A8FD9", top="#7CC3F5")
    booth.left(window(4, 6, 13, 12, bars=0))
    person(b, 1.2, 1.7, "#FFC93C", "#2B1B17", "#A9693F")
    person(b, 1.6, 1.72, "#5DB845", "#D9A441")
    return b


ALL = {"carousel": carousel, "air_balloon": air_balloon, "stage": stage, "popcorn_cart": popcorn_cart, "goal_wall": goal_wall, "food_truck": food_truck, "ferris_wheel": ferris_wheel}
