"""More places to spend money at, beside the stadium."""
from buildings import WOOD
from details import (
    awning, ball, bush, car, door, flagpole, flower_box, hedge, lamp, pad, parasol, person, planks, pole,
    round_tree, window, windows)
from isometric import Building, Part, number, on_ground, on_left, project


def on_roof(b, x, y, z, svg, reach=.4, high=.9, wide=20):
    """A sign that stands on a roof and tells from afar what is sold below."""
    sx, sy = project(x, y, z)
    b.add(Part((x - reach, y - reach, z), (x + reach, y + reach, z + high),
               f'<ellipse cx="{number(sx)}" cy="{number(sy)}" rx="{wide}" ry="{wide * .4:g}" fill="#12283A" fill-opacity=".25"/>'
               f'<g transform="translate({number(sx)} {number(sy)})">{svg}</g>', shadow=False))


def ice_cream():
    b = Building(2, 2)
    pad(b, "#F3E3E2", "#C4A9AB")
    kiosk = b.box(.4, .3, 0, 1.7, 1.15, .95, "#FFC7D4", top="#FFE3EA")
    kiosk.left(planks(kiosk.width, kiosk.height) + '<rect x="8" y="13" width="49" height="20" rx="1.500" fill="#8A4A5E"/><rect x="10" y="15" width="45" height="18" fill="#FFF3D0"/>'
               + "".join(f'<circle cx="{x}" cy="29" r="4.500" fill="{color}"/>' for x, color in ((16, "#FFF6E2"), (25, "#FF8FA3"), (34, "#7A4325"), (43, "#9BE0B5"))))
    kiosk.right(planks(kiosk.depth, kiosk.height) + door(12, kiosk.height, kiosk.height, tall=31, color="#E8607C"))
    counter = b.box(.5, 1.15, 0, 1.6, 1.32, .36, "#fff", top="#FFF6E2", shadow=False)
    counter.left('<path d="M0 5h55" stroke="#FF8FA3" stroke-width="4"/>')
    awning(b, .4, 1.7, 1.15, .93, .34, .2, 8, ("#FF7F98", "#fff"))
    b.box(.34, .24, .95, 1.76, 1.21, 1.04, "#fff", top="#FFF0F3", shadow=False)
    cone = ('<path d="M-13-30L0 2 13-30z" fill="#E9A552" stroke="#B5722C" stroke-width="1.500" stroke-linejoin="round"/><path d="M-8-29L5-9M-2-29L8-15M8-29L-5-9M2-29L-8-15" stroke="#B5722C" stroke-opacity=".55" stroke-width="1.300"/>'
            '<circle cx="-8" cy="-36" r="10.500" fill="#FFF3D6"/><circle cx="8" cy="-36" r="10.500" fill="#9BE0B5"/><circle cy="-49" r="11.500" fill="#FF8FA3"/><path d="M-15-31q4 6 7 0t7 0 7 0 8-1v-5h-29z" fill="#FFE0A8" fill-opacity=".65"/>'
            '<path d="M-6-53q2-5 7-4.500M-14-39q1-4 5-4" fill="none" stroke="#fff" stroke-opacity=".85" stroke-width="2.500" stroke-linecap="round"/><circle cx="3" cy="-62" r="3.600" fill="#E5484D"/>')
    on_roof(b, 1.05, .7, 1.04, cone, wide=13)
    parasol(b, .5, 1.72, ("#FF8FA3", "#fff"))
    parasol(b, 1.42, 1.72, ("#8FDCC0", "#fff"))
    return b


def ticket_booth():
    b = Building(2, 2)
    pad(b)
    booth = b.box(.35, .35, 0, 1.5, 1.2, 1.15, "#3A8FD9", top="#7CC3F5")
    stripes, side = ("".join(f'<rect x="{x}" width="5" height="58" fill="#fff"/>' for x in range(3, width, 10)) for width in (53, 38))
    booth.left(stripes + '<rect x="7" y="18" width="20" height="18" rx="8" fill="#1D3E66"/><rect x="9" y="20" width="16" height="16" rx="6" fill="#FFE9A8"/><rect x="31" y="18" width="20" height="18" rx="8" fill="#1D3E66"/><rect x="33" y="20" width="16" height="16" rx="6" fill="#FFE9A8"/>'
               '<circle cx="17" cy="29" r="4" fill="#F2C79B"/><path d="M11 36c0-6 12-6 12 0z" fill="#E5484D"/><circle cx="41" cy="29" r="4" fill="#A9693F"/><path d="M35 36c0-6 12-6 12 0z" fill="#5DB845"/><rect x="5" y="37" width="48" height="4" rx="1" fill="#FFC93C"/>')
    booth.right(side + door(13, booth.height, booth.height, color="#1D5A9E"))
    b.box(.28, .28, 1.15, 1.57, 1.27, 1.24, "#FFC93C", top="#FFE08A", shadow=False)
    ticket = ('<g transform="translate(0 -20) rotate(-9)"><path d="M-30-14h60v8a6 6 0 0 0 0 12v8h-60v-8a6 6 0 0 0 0-12z" fill="#FFF9EC" stroke="#B98F3A" stroke-width="2" stroke-linejoin="round"/><path d="M12-12v24" stroke="#B98F3A" stroke-width="2" stroke-dasharray="3 3"/>'
              + ball(-9, 0, 9) + '<path d="M17-5h7M17 0h7M17 5h7" stroke="#E5484D" stroke-width="2.500" stroke-linecap="round"/></g>')
    on_roof(b, .92, .77, 1.24, ticket, wide=24)
    for i, (shirt, hair, skin) in enumerate((("#FFC93C", "#5A331A", "#F2C79B"), ("#E5484D", "#2B1B17", "#A9693F"), ("#F7F9FC", "#D9A441", "#F6C9A0"))):
        person(b, .62 + .03 * i, 1.42 + .2 * i, shirt, hair, skin)
    for y in (1.35, 1.8):
        for x in (.95,):
            sx, sy = project(x, y)
            b.add(Part((x - .04, y - .04, 0), (x + .04, y + .04, .4), pole(x, y, 0, .38, 2.6, "url(#gold)") + f'<circle cx="{number(sx)}" cy="{number(sy - 20)}" r="2.600" fill="url(#gold)"/>'))
    (ax, ay), (bx, by) = project(.95, 1.35, .32), project(.95, 1.8, .32)
    b.add(Part((.93, 1.4, .2), (.97, 1.75, .35), f'<path d="M{number(ax)} {number(ay)}Q{number((ax + bx) / 2)} {number((ay + by) / 2 + 8)} {number(bx)} {number(by)}" fill="none" stroke="#C0343B" stroke-width="2.600"/>', shadow=False))
    bush(b, 1.72, .5, .15, "#FFD95A")
    bush(b, 1.72, 1.0, .15, "#fff")
    return b


def scarf_stall():
    b = Building(2, 2)
    pad(b, "#DDD5C3", "#B0A58D")
    for x, y in ((.35, .4), (1.65, .4), (.35, 1.35), (1.65, 1.35)):
        b.add(Part((x - .04, y - .04, 0), (x + .04, y + .04, 1.1), pole(x, y, 0, 1.1, 4, "#A86E3A"), shadow=False))
    back = b.box(.38, .38, 0, 1.62, .46, 1.0, WOOD, shadow=False)
    back.left(planks(back.width, back.height, 7))
    table = b.box(.35, .95, 0, 1.65, 1.4, .42, WOOD, top="#E0AE72")
    table.left(planks(table.width, table.height, 7))
    table.right(planks(table.depth, table.height, 7))
    rolls = "".join(f'<rect x="{x}" y="4" width="9" height="14" rx="3" fill="{color}"/><path d="M{x} 8h9M{x} 13h9" stroke="#fff" stroke-width="2"/>' for x, color in ((4, "#E5484D"), (16, "#2F86D6"), (28, "#5DB845"), (40, "#F2870A"), (52, "#8A5AC2")))
    table.top(rolls)
    person(b, 1.0, .72, "#FFF6E2", "#2B1B17", "#A9693F", scale=1.1)
    scarves = ""
    for i in range(6):
        x = 4 + i * 10
        scarves += f'<path d="M{x} 0h7v{25 + i % 2 * 4}h-7z" fill="{{club{i % 2}}}"/><path d="M{x} {8 + i % 2}h7M{x} {17 + i % 2 * 2}h7" stroke="#fff" stroke-width="3"/>'
    b.add(Part((.38, 1.42, .5), (1.62, 1.43, 1.05), on_left(.38, 1.42, 1.07, scarves), club=True, shadow=False))
    b.gable_roof(.3, .3, 1.7, 1.42, 1.08, .55, "#F2F5F7", "#E5484D", over=.1)
    x, y = project(1, 1.6, 1.33)
    b.add(Part((.9, 1.55, 1.1), (1.1, 1.62, 1.6), ball(x, y, 8), shadow=False))
    basket = b.box(.4, 1.6, 0, .75, 1.85, .22, "#C98B4E", top="#8A5A34")
    basket.left(planks(basket.width, basket.height, 4, .25))
    x, y = project(.57, 1.72, .22)
    b.add(Part((.42, 1.62, .22), (.73, 1.83, .4), ball(x - 5, y - 3, 5) + ball(x + 5, y - 2, 5) + ball(x, y - 7, 5), shadow=False))
    return b


def pizzeria():
    b = Building(3, 3)
    pad(b, "#E6D6BC", "#B8A07C")
    house = b.box(.35, .35, 0, 2.4, 1.75, 1.2, "#FBE3B4")
    house.left(windows((8, 76), 18, 18, 22) + door(42, house.height, house.height, 19, 34, "#2E7D4F") + '<path d="M0 54h103v6H0z" fill="#C9653F"/>' + flower_box(6, 43, 22) + flower_box(74, 43, 22))
    house.right(windows((9, 41), 18, 18, 22) + flower_box(7, 43, 22) + flower_box(39, 43, 22) + '<path d="M0 54h70v6H0z" fill="#C9653F"/>')
    b.hip_roof(.35, .35, 2.4, 1.75, 1.2, .62, "#D9623B", rows=6)
    awning(b, .45, 2.3, 1.75, .98, .36, .2, 9, ("#3E9A52", "#fff"))
    oven = b.box(2.45, .6, 0, 2.85, 1.05, 1.0, "#C9653F", top="#E08A5A")
    oven.right('<path d="M6 50v-14a6 6 0 0 1 12 0v14z" fill="#3A2418"/><path d="M8 50q1-9 4-12 3 3 4 12z" fill="#FFB02E"/>')
    b.box(2.55, .72, 1.0, 2.75, .92, 1.5, "#C9653F", top="#5A3A2A", shadow=False)
    pizza = ('<g transform="translate(0 -26)"><path d="M0 27L-23-14Q0-28 23-14z" fill="#FFCB4A" stroke="#B5722C" stroke-width="2" stroke-linejoin="round"/><path d="M-23-14Q0-28 23-14l-2.500 5.500Q0-22-20.500-8.500z" fill="#E39A48"/>'
             '<circle cx="-8" cy="-5" r="4.500" fill="#D9433B"/><circle cx="8" cy="-7" r="4.500" fill="#D9433B"/><circle cx="1" cy="9" r="4.200" fill="#D9433B"/><path d="M-3-2q3-4 6 0-3 4-6 0zM6 2q3-3 5 0-2 3-5 0z" fill="#3E9A41"/></g>')
    on_roof(b, 1.4, 1.05, 1.85, pizza, wide=10)
    for x, y, color in ((.6, 2.5, "#E5484D"), (1.45, 2.6, "#3E9A52"), (2.3, 2.45, "#E5484D")):
        parasol(b, x, y, (color, "#fff"))
    person(b, 1.02, 2.75, "#F7F9FC", "#5A331A")
    bush(b, 2.78, 1.5, .16, "#fff")
    lamp(b, 2.82, 2.82)
    return b


def hotel():
    b = Building(4, 3)
    pad(b, "#DDD5C3", "#B0A58D")
    tower = b.box(.4, .4, 0, 3.3, 1.7, 2.6, "#FFF1D6", top="#E5D2AC")
    floors = "".join(windows(tuple(range(9, 132, 24)), y, 14, 15, bars=1) for y in (14, 42, 70))
    tower.left(floors + '<path d="M0 34h145M0 62h145M0 90h145" stroke="#D9BE8C" stroke-width="3"/>')
    tower.right("".join(windows((8, 28, 48), y, 11, 15, bars=0) for y in (14, 42, 70, 98)) + '<path d="M0 34h65M0 62h65M0 90h65" stroke="#D9BE8C" stroke-width="3"/>')
    b.box(.33, .33, 2.6, 3.37, 1.77, 2.72, "#C0343B", top="#E9DCC0", shadow=False)
    lobby = b.box(1.15, 1.7, 0, 2.6, 2.15, .78, "#C0343B", top="#E5686D")
    lobby.left('<rect x="4" y="9" width="64" height="30" fill="url(#glass)"/>' + door(27, lobby.height, lobby.height, 18, 28, glass=True))
    lobby.right(window(5, 10, 12, 18, bars=0))
    letters = "".join(f'<g transform="translate({x} 0)"><rect x="-8.500" y="-24" width="17" height="24" rx="3" fill="#C0343B" stroke="#FFE37A" stroke-width="1.800"/><text y="-5.500" font-size="18" font-weight="900" fill="#fff" text-anchor="middle">{letter}</text></g>' for x, letter in zip((-40, -20, 0, 20, 40), "HOTEL"))
    x, y = project(1.85, 1.7, 2.72)
    b.add(Part((.6, 1.65, 2.72), (3.1, 1.72, 3.3), f'<g transform="matrix(1 .5 0 1 {number(x)} {number(y)})">{letters}</g>', shadow=False))
    carpet = '<rect width="18" height="40" fill="#C0343B"/><path d="M2 0v40M16 0v40" stroke="#FFD95A" stroke-width="1.600"/>'
    b.ground += on_ground(1.72, 2.15, carpet)
    car(b, .4, 2.35, "#FFC93C")
    for x in (1.55, 2.25):
        round_tree(b, x, 2.45, .45)
    hedge(b, 2.75, 2.45, 3.7, 2.62)
    flagpole(b, 3.65, 2.1, 0, 1.9)
    flagpole(b, 3.65, 1.5, 0, 1.9)
    return b


ALL = {"ice_cream": ice_cream, "ticket_booth": ticket_booth, "scarf_stall": scarf_stall, "pizzeria": pizzeria, "hotel": hotel}
