"""What makes the grounds pretty: places to walk on, flowers, a flag, and a castle for a day."""
import math

import figures
from details import ball, flagpole, pad, pine
from isometric import CELL, Building, Part, number, on_ground, project


def flat(width, depth, svg, club=""):
    """Lies on the ground; `club` takes the club's colour."""
    b = Building(width, depth)
    b.ground += on_ground(0, 0, svg)
    if club:
        b.add(Part((0, 0, 0), (width, depth, 0), on_ground(0, 0, club), club=True, shadow=False))
    return b


def ring(x, y, outer, inner, parts, colors):
    """Stones laid in a circle."""
    out = ""
    for i in range(parts):
        a, b = 2 * math.pi * i / parts, 2 * math.pi * (i + .94) / parts
        places = [(r * math.cos(t), r * math.sin(t)) for r, t in ((inner, a), (outer, a), (outer, (a + b) / 2), (outer, b), (inner, b), (inner, (a + b) / 2))]
        out += f'<path d="M{"L".join(f"{number(x + dx)} {number(y + dy)}" for dx, dy in places)}z" fill="{colors[i % len(colors)]}"/>'
    return out


def square():
    b = Building(3, 3)
    pad(b, "#E9E0CC", "#B7AE99", inset=.03, slabs=False)
    w = 3 * CELL
    slabs = "".join(f'<rect x="{x * 12.5 + 12.5:g}" y="{y * 12.5 + 12.5:g}" width="11.500" height="11.500" fill="{("#DDD1B8", "#E4DAC4", "#D6C9AD")[(x * 7 + y * 5 + x * y) % 3]}"/>'
                    for x in range(10) for y in range(10))
    frame = "".join(f'<path d="M{i} 3v6M{i} {w - 9}v6M3 {i}h6M{w - 9} {i}h6" stroke="#B9A886" stroke-width="1.200"/>' for i in range(10, w - 3, 10))
    b.ground += on_ground(0, 0, f'<rect x="3" y="3" width="{w - 6}" height="{w - 6}" fill="none" stroke="#CDBF9F" stroke-width="1"/>{frame}{slabs}')
    return b


def mosaic():
    """A ball in a wreath of the club's colour."""
    middle = CELL
    stones = ring(middle, middle, 46, 42, 40, ("#8FA0B0", "#A9B8C6")) + ring(middle, middle, 31, 27.5, 28, ("#FFD95A", "#F2B82A"))
    return flat(2, 2, f'<circle cx="{middle}" cy="{middle}" r="47" fill="#6F7F8F"/><circle cx="{middle}" cy="{middle}" r="41.500" fill="#F7F3E6"/>{stones}{ball(middle, middle, 26)}',
                ring(middle, middle, 40.5, 32.5, 24, ("{club0}", "{club1}")))


def star():
    """A player's star in dark stone."""
    middle = CELL / 2
    tips = [(middle + r * math.sin(math.pi * i / 5), middle - r * math.cos(math.pi * i / 5)) for i, r in enumerate((17, 7.4) * 5)]
    shades = "".join(f'<path d="M{middle} {middle}L{number(tips[i][0])} {number(tips[i][1])}L{number(tips[(i + 1) % 10][0])} {number(tips[(i + 1) % 10][1])}z" fill="{("#FFE37A", "#F2A900")[i % 2]}"/>' for i in range(10))
    return flat(1, 1, '<rect x="3" y="3" width="44" height="44" rx="3" fill="#27313E"/><rect x="5.500" y="5.500" width="39" height="39" rx="2" fill="#3E4E68" stroke="#FFD95A" stroke-width="1.300"/>' + shades)


def flowers():
    b = Building(1, 1)
    b.ground += on_ground(0, 0, '<rect x="5" y="5" width="40" height="40" rx="9" fill="#C9BFA8"/><rect x="7.500" y="7.500" width="35" height="35" rx="7" fill="#7A4F2E"/>')
    svg = ""
    for row in range(5):
        for i in range(5):
            x, y = project(.24 + i * .13, .24 + row * .13)
            color, heart = (("#FF6B7E", "#FFE37A"), ("#FFD23C", "#E08A05"), ("#fff", "#FFC93C"), ("#B06BE0", "#FFE37A"))[(max(abs(i - 2), abs(row - 2)) + 2) % 4]
            lift = 5 + (i * 3 + row * 5) % 3
            svg += (f'<path d="M{number(x)} {number(y)}v{-lift}M{number(x)} {number(y - 1)}q-4-1-5-4M{number(x)} {number(y - 1)}q4-1 5-4" stroke="#3E9A41" stroke-width="1.700" fill="none" stroke-linecap="round"/>'
                    f'<circle cx="{number(x)}" cy="{number(y - lift - 1)}" r="3.300" fill="{color}"/><circle cx="{number(x - .3)}" cy="{number(y - lift - 1.4)}" r="1.200" fill="{heart}"/>')
    b.add(Part((.12, .12, 0), (.88, .88, .2), svg, shadow=False))
    return b


def fir():
    b = Building(1, 1)
    pine(b, .5, .5, 1.1)
    return b


def club_flag():
    b = Building(1, 1)
    b.box(.36, .36, 0, .64, .64, .14, "#D9DEE4", top="#F2F5F7")
    flagpole(b, .5, .5, .14, 2.1)
    return b


def jumper(shirt, hair, late):
    def draw(time):
        up = abs(math.sin(math.pi * (time + late)))
        whole, _ = figures.Figure(135, shirt=shirt, trousers="#37598C", hair=hair).draw(.4 + up, 3, 0, raised=up > .45)
        return f'<ellipse cx="1" cy="1" rx="{number(8 - 3 * up)}" ry="{number(3.6 - 1.4 * up)}" fill="#12283A" fill-opacity=".25"/><g transform="translate(0 {number(-up * 17)}) scale(.72)">{whole}</g>'
    return draw


def bouncy_castle():
    b = Building(2, 2)
    b.ground += on_ground(0, 0, '<rect x="8" y="8" width="84" height="84" rx="8" fill="#4E8F3E" fill-opacity=".55"/>')
    floor = b.box(.2, .2, 0, 1.8, 1.8, .24, "#FFC93C", top="#FFE08A")
    floor.top("".join(f'<path d="M{x} 0v80" stroke="#F2A900" stroke-width="2.500"/>' for x in (16, 32, 48, 64)))
    floor.left('<path d="M0 6h80" stroke="#E08A05" stroke-width="2"/>').right('<path d="M0 6h80" stroke="#E08A05" stroke-width="2"/>')
    for x0, y0, x1, y1 in ((.5, .2, 1.5, .42), (.2, .5, .42, 1.5)):  # the walls behind
        wall = b.box(x0, y0, .24, x1, y1, .92, "#3A8FD9", top="#7CC3F5", shadow=False)
        seams = "".join(f'<path d="M{x:g} 0v40" stroke="#1D5A9E" stroke-opacity=".35" stroke-width="2"/>' for x in (12.5, 25, 37.5))
        badge = ball(25, 15, 9)
        (wall.left if x1 - x0 > .5 else wall.right)(seams + badge)
    for x, y, top in ((.2, .2, 1.25), (1.5, .2, 1.1), (.2, 1.5, 1.1), (1.5, 1.5, .5)):
        tower = b.box(x, y, .24, x + .3, y + .3, top, "#E5484D", top="#FF8A8E", shadow=False)
        stripes = "".join(f'<path d="M0 {i}h15" stroke="#fff" stroke-width="4" stroke-opacity=".9"/>' for i in range(6, int(tower.height), 12))
        tower.left(stripes).right(stripes)
        if top > .6:
            b.hip_roof(x, y, x + .3, y + .3, top, .42, "#FFC93C", over=.05, rows=2, eaves=.03)
    for x, y, late, shirt, hair in ((.85, .95, 0, "#F2870A", "#5A331A"), (1.2, .8, .35, "#5DB845", "#D9A441"), (1.05, 1.3, .7, "#8A5AC2", "#2B1B17")):
        sx, sy = project(x, y, .24)
        draw = jumper(shirt, hair, late)
        b.add(Part((x - .05, y - .05, .24), (x + .05, y + .05, .8), f'<g transform="translate({number(sx)} {number(sy)})">{draw(.2)}</g>', shadow=False, moves=True))
        b.moving.append((sx, sy, 46, draw, False))
    return b


ALL = {"square": square, "mosaic": mosaic, "star": star, "flowers": flowers, "fir": fir, "bouncy_castle": bouncy_castle}
