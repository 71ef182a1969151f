"""What lies flat or is laid cell by cell: the pitch, roads, fences and building sites."""
import math
import random

import figures
from buildings import cone, small_goal
from details import ball, bricks, hedge, pad, person, pole
from isometric import CELL, Building, Part, mix, number, on_ground, points, polygon, project

SIDES = "NESW"
KEYS = [[side for i, side in enumerate(SIDES) if bits >> i & 1] for bits in range(1, 16)]


def pitch():
    b = Building(6, 9)
    pad(b, "#6CBB57", "#4E8F3E", slabs=False, inset=0)
    w, d = 6 * CELL, 9 * CELL
    stripes = "".join(f'<rect y="{d * i / 18:g}" width="{w}" height="{d / 18:g}" fill="{("#5FB64B", "#71C85A")[i % 2]}"/>' for i in range(18))
    left, right, top, low, middle = 28, w - 28, 38, d - 38, w / 2
    area = "".join(f'M{middle - 62} {y}v{54 * k}h124v{-54 * k}M{middle - 30} {y}v{20 * k}h60v{-20 * k}M{middle - 20} {y + 54 * k}a24 24 0 0 {int(k < 0)} 40 0' for y, k in ((top, 1), (low, -1)))
    corners = "".join(f"M{x + 7 * i} {y}a7 7 0 0 {int(i * j > 0)} {-7 * i} {7 * j}" for x, i in ((left, 1), (right, -1)) for y, j in ((top, 1), (low, -1)))
    spots = "".join(f'<circle cx="{middle}" cy="{y}" r="2.200" fill="#fff" stroke="none"/>' for y in (top + 38, d / 2, low - 38))
    b.ground += on_ground(0, 0, stripes + f'<g fill="none" stroke="#fff" stroke-width="2.400"><rect x="{left}" y="{top}" width="{right - left}" height="{low - top}"/>'
                          f'<path d="M{left} {d / 2}h{right - left}{area}{corners}"/><circle cx="{middle}" cy="{d / 2}" r="40"/>{spots}</g>')
    b.ground += f'<polyline points="{points([(0, 9, 0), (6, 9, 0), (6, 0, 0)])}" class="edge"/>'
    small_goal(b, 2.4, .76, "x", 1.2, .55, .3, -1)
    small_goal(b, 2.4, 8.24, "x", 1.2, .55, .3, 1)
    for x in (left / CELL, right / CELL):
        for y in (top / CELL, low / CELL):
            sx, sy = project(x, y)
            b.add(Part((x - .03, y - .03, 0), (x + .03, y + .03, .4), f'<path d="M{number(sx)} {number(sy)}v-18" stroke="#fff" stroke-width="1.600"/><path d="M{number(sx)} {number(sy - 18)}l9 3-9 3.500z" fill="#FFC93C"/>', shadow=False))
    return b


def arms(sides, inset, reach=0):
    """A cell's way to those sides, as a path in pixels of the ground."""
    a, z, e = inset, CELL - inset, reach
    r = max(1, 15 - inset * .6)
    turn = len(sides) == 2 and "".join(sides) not in ("NS", "EW")
    path = f"M{a} {a}H{z}V{z}H{a}z"
    if turn or len(sides) == 1:
        # round off the corner that looks away from where the way goes
        far = {(x, y) for x in (a, z) for y in (a, z)}
        for side in sides:
            far -= {"N": {(a, a), (z, a)}, "E": {(z, a), (z, z)}, "S": {(a, z), (z, z)}, "W": {(a, a), (a, z)}}[side]
        path = ""
        for i, (x, y, dx, dy) in enumerate(((a, a, 0, -1), (z, a, 1, 0), (z, z, 0, 1), (a, z, -1, 0))):
            before = {0: (0, 1), 1: (-1, 0), 2: (0, -1), 3: (1, 0)}[i]
            after = {0: (1, 0), 1: (0, 1), 2: (-1, 0), 3: (0, -1)}[i]
            k = r if (x, y) in far else 0
            path += f"{'L' if i else 'M'}{x + before[0] * k:g} {y + before[1] * k:g}Q{x} {y} {x + after[0] * k:g} {y + after[1] * k:g}"
        path += "z"
    for side in sides:
        path += {"N": f"M{a} {-e}H{z}V{a + 1}H{a}z", "S": f"M{a} {z - 1}H{z}V{CELL + e}H{a}z",
                 "W": f"M{-e} {a}H{a + 1}V{z}H{-e}z", "E": f"M{z - 1} {a}H{CELL + e}V{z}H{z - 1}z"}[side]
    return path


def way(sides, edge, kerb, body, width=3):
    """A cell to walk on: its border in two tones, and what lies between, drawn on 50 x 50."""
    b = Building(1, 1)
    name = "way" + "".join(sides)
    # what reaches over the edge hides the seam to the next cell
    b.ground += on_ground(0, 0, f'<path d="{arms(sides, width, .4)}" fill="{edge}"/><path d="{arms(sides, width + .6, .4)}" fill="{kerb}"/>'
                          f'<clipPath id="{name}"><path d="{arms(sides, width + 4, .4)}"/></clipPath><g clip-path="url(#{name})">{body}</g>')
    return b


def road(sides):
    slabs = "".join(f"M0 {i}h50" for i in (12.5, 25, 37.5)) + "".join(f"M{i} 0v50" for i in (12.5, 25, 37.5))
    return way(sides, "#A79A83", "#F3ECDB", f'<path d="M-1-1h52v52h-52z" fill="#D9CDB4"/><path d="{slabs}" stroke="#A99A7C" stroke-opacity=".42" stroke-width="1.200"/>'
               '<path d="M13.500 1h10.500v10.500h-10.500zM38.500 26h10.500v10.500h-10.500zM1 38.500h10.500v10.500h-10.500z" fill="#fff" fill-opacity=".2"/><path d="M26 13.500h10.500v10.500h-10.500zM1 13.500h10.500v10.500h-10.500z" fill="#8A7A5A" fill-opacity=".12"/>')


def gravel(sides):
    chance = random.Random(5)
    stones = "".join(f'<circle cx="{chance.uniform(0, 50):.1f}" cy="{chance.uniform(0, 50):.1f}" r="{chance.uniform(.8, 2):.1f}" fill="{chance.choice(("#C9A878", "#F0DDB8", "#B8935F", "#DDBF8E"))}"/>' for _ in range(130))
    return way(sides, "#7D5E3A", "#A8794A", f'<path d="M-1-1h52v52h-52z" fill="#E3C797"/>{stones}', width=4)


def asphalt(sides):
    lines = "".join({"N": "M25-1v11M25 17v8", "S": "M25 51v-11M25 33v-8", "W": "M-1 25h11M17 25h8", "E": "M51 25h-11M33 25h-8"}[side] for side in sides)
    return way(sides, "#7C8896", "#DCE1E6", f'<path d="M-1-1h52v52h-52z" fill="#66727F"/><path d="{lines}" stroke="#fff" stroke-width="2.400"/>', width=2)


def carpet(sides):
    rim = arms(sides, 15, .4)
    return way(sides, "#8A1F2A", "#FFD95A", f'<path d="M-1-1h52v52h-52z" fill="#C0343B"/><path d="{rim}" fill="#D9454C"/>', width=7)


def fence(sides):
    b = Building(1, 1)
    rail, height = .035, .42
    for side in "NWES":
        if side not in sides:
            continue
        x0, y0, x1, y1 = {"N": (.5 - rail, 0, .5 + rail, .5), "S": (.5 - rail, .5, .5 + rail, 1),
                          "W": (0, .5 - rail, .5, .5 + rail), "E": (.5, .5 - rail, 1, .5 + rail)}[side]
        for z in (.14, .3):
            b.box(x0, y0, z, x1, y1, z + .05, "#F7F9FC", shadow=False)
        for i in range(4):
            t = (i + .5) / 4 if side in "SE" else (i + .5) / 4
            cx, cy = (x0 + (x1 - x0) * t, (y0 + y1) / 2 + .045) if side in "WE" else ((x0 + x1) / 2 + .045, y0 + (y1 - y0) * t)
            if abs(cx - .5) < .07 and abs(cy - .5) < .07:
                continue
            slat = (cx - .03, cy - .012, cx + .03, cy + .012) if side in "WE" else (cx - .012, cy - .03, cx + .012, cy + .03)
            b.box(slat[0], slat[1], .04, slat[2], slat[3], height, "#fff")
    b.box(.44, .44, 0, .56, .56, .5, "#F7F9FC")
    b.hip_roof(.44, .44, .56, .56, .5, .08, "#3A8FD9", over=.02, rows=1, eaves=.02)
    return b


def rails(sides, half, post=0):
    """The parts of a cell's fence up to its post: (side, box on the ground)."""
    low, high = .5 - post, .5 + post
    boxes = {"N": (.5 - half, 0, .5 + half, low), "W": (0, .5 - half, low, .5 + half), "E": (high, .5 - half, 1, .5 + half), "S": (.5 - half, high, .5 + half, 1)}
    return [(side, boxes[side]) for side in "NWES" if side in sides]


def low_hedge(sides):
    b = Building(1, 1)
    for _, box in rails(sides, .13, .13):
        hedge(b, *box, height=.42)
    hedge(b, .37, .37, .63, .63, height=.42)
    for i, (x, y) in enumerate(((.44, .56), (.56, .5), (.5, .42))):
        sx, sy = project(x, y, .42)
        b.add(Part((x - .03, y - .03, .42), (x + .03, y + .03, .5), f'<circle cx="{number(sx)}" cy="{number(sy)}" r="2.400" fill="{("#FFFFFF", "#FFD95A", "#FF8FA3")[i]}"/>', shadow=False))
    return b


def brick_wall(sides):
    b = Building(1, 1)
    for side, (x0, y0, x1, y1) in rails(sides, .07, .11):
        part = b.box(x0, y0, 0, x1, y1, .46, "#D9825A", top="#F2F5F7")
        (part.left if side in "WE" else part.right)(bricks(19, part.height, .2))
        b.box(x0, y0, .46, x1, y1, .52, "#DCE1E6", top="#F7F9FC", shadow=False)
    pillar = b.box(.39, .39, 0, .61, .61, .62, "#D9825A")
    pillar.left(bricks(11, pillar.height, .2)).right(bricks(11, pillar.height, .2))
    b.box(.36, .36, .62, .64, .64, .7, "#DCE1E6", top="#F7F9FC", shadow=False)
    return b


def rope(sides):
    b = Building(1, 1)
    for side, (x0, y0, x1, y1) in rails(sides, .01):
        # from this cell's post to the border, where it hangs lowest and meets the neighbour's half
        ends = [project(x0, y0, .42), project(x1, y1, .42)]
        (px, py), (mx, my) = ends if side in "ES" else ends[::-1]
        d = f"M{number(px)} {number(py)}Q{number((px + mx) / 2)} {number((py + my) / 2 + 8)} {number(mx)} {number(my + 8)}"
        b.add(Part((x0, y0, .2), (x1, y1, .42), f'<path d="{d}" fill="none" stroke="#7A1F2A" stroke-width="4.600"/><path d="{d}" fill="none" stroke="#D9454C" stroke-width="2.800" stroke-linecap="round"/>', shadow=False))
    x, y = project(.5, .5)
    b.add(Part((.44, .44, 0), (.56, .56, .5), f'<ellipse cx="{number(x)}" cy="{number(y)}" rx="7" ry="3.500" fill="url(#gold)" stroke="#9A5E00"/>' + pole(.5, .5, 0, .46, 3.6, "url(#gold)") + f'<circle cx="{number(x)}" cy="{number(y - 25)}" r="4" fill="url(#gold)" stroke="#9A5E00" stroke-width=".8"/>'))
    return b


def site(width, depth, kind):
    """Something is being built: five pictures for each size, further on from one to the next."""
    chance = random.Random(width * 100 + depth * 10 + kind)
    b = Building(width, depth)
    pad(b, "#D9B27C", "#A87F4B", slabs=False)
    tracks = "".join(f'<path d="M{chance.uniform(5, width * 30):.0f} {chance.uniform(8, depth * 46):.0f}q{chance.uniform(20, 40):.0f} {chance.uniform(-14, 14):.0f} {chance.uniform(30, 60):.0f} 0" fill="none" stroke="#A87F4B" stroke-opacity=".5" stroke-width="4" stroke-linecap="round"/>' for _ in range(width + depth))
    b.ground += on_ground(0, 0, tracks)
    x1, y1 = width - .55, depth - .55
    done = .22 + .2 * kind
    walls = "#E08A5A" if kind % 2 else "#CBD3DB"
    inner = b.box(.45, .45, 0, x1, y1, done, walls, top="#B9A58A")
    inner.left(bricks(inner.width, inner.height, .2))
    inner.right(bricks(inner.depth, inner.height, .2))
    w, d = inner.width, inner.depth
    rooms = "".join(f'<rect x="{x:g}" y="0" width="5" height="{d:g}"/>' for x in (w * .38, w * .7)) + f'<rect x="0" y="{d * .5:g}" width="{w:g}" height="5"/>'
    inner.top(f'<rect x="5" y="5" width="{w - 10:g}" height="{d - 10:g}" fill="#8C7860"/><rect x="5" y="5" width="{w - 10:g}" height="7" fill="#5E4E3D" fill-opacity=".6"/><rect x="5" y="5" width="7" height="{d - 10:g}" fill="#5E4E3D" fill-opacity=".6"/>'
              f'<g fill="{mix(walls, "#FFFFFF", .3)}">{rooms}</g>')
    if kind >= 2:
        inner.left("".join(f'<rect x="{x}" y="{max(4, inner.height - 26):g}" width="11" height="{min(18, inner.height - 6):g}" fill="#4A3A2C"/>' for x in range(12, int(inner.width) - 14, 26)))
        inner.right("".join(f'<rect x="{x}" y="{max(4, inner.height - 26):g}" width="11" height="{min(18, inner.height - 6):g}" fill="#4A3A2C"/>' for x in range(12, int(inner.depth) - 14, 26)))
    # scaffolding before both walls
    tall = done + .42
    poles = ""
    steps = int((x1 - .4) / .42)
    for i in range(steps + 1):
        x = .45 + (x1 - .45) * i / steps
        poles += pole(x, y1 + .16, 0, tall, 2, "#F2B23A")
    boards = "".join(polygon([(.42, y1 + .02, z), (x1 + .03, y1 + .02, z), (x1 + .03, y1 + .2, z), (.42, y1 + .2, z)], "#D69A5B") + polygon([(.42, y1 + .2, z), (x1 + .03, y1 + .2, z), (x1 + .03, y1 + .2, z - .04), (.42, y1 + .2, z - .04)], "#A86F38")
                     for z in (.35, .75, 1.15) if z < tall)
    b.add(Part((.42, y1 + .01, 0), (x1 + .03, y1 + .22, tall), boards + poles, shadow=False))
    poles = "".join(pole(x1 + .16, .45 + (y1 - .45) * i / steps, 0, tall, 2, "#D9932A") for i in range(steps + 1))
    boards = "".join(polygon([(x1 + .02, .42, z), (x1 + .2, .42, z), (x1 + .2, y1, z), (x1 + .02, y1, z)], "#C88B4E") + polygon([(x1 + .2, y1, z), (x1 + .2, .42, z), (x1 + .2, .42, z - .04), (x1 + .2, y1, z - .04)], "#8F5D2E")
                     for z in (.35, .75, 1.15) if z < tall)
    b.add(Part((x1 + .01, .42, 0), (x1 + .22, y1, tall), boards + poles, shadow=False))
    crane(b, .9 if kind % 2 else width - 1.2, .75, done, 1.5 + .25 * max(width, depth), kind % 2 == 0)
    # stores before the house
    b.box(.2, depth - .24, 0, .55, depth - .06, .14, "#E08A5A", top="#F0A578").top(bricks(17, 9, .3))
    cone(b, width - .2, depth - .2)
    cone(b, .75, depth - .12)
    if kind % 2:
        person(b, width * .5, depth - .16, "#F2870A", "#FFC93C")
    else:
        person(b, width - .17, depth * .5, "#F2870A", "#FFC93C")
    return b


def crane(b, x, y, z, top, turned):
    sx, foot = project(x, y, z)
    _, head = project(x, y, top + z)
    lattice = "".join(f"M{number(sx - 3.5)} {number(foot - i * 8)}l7-8M{number(sx + 3.5)} {number(foot - i * 8)}l-7-8" for i in range(int((foot - head) / 8)))
    k = -1 if turned else 1
    reach = 50
    svg = (f'<path d="{lattice}" stroke="#E39A0B" stroke-width="1.300"/><path d="M{number(sx - 3.5)} {number(foot)}V{number(head)}M{number(sx + 3.5)} {number(foot)}V{number(head)}" stroke="#FFC93C" stroke-width="2.200"/>'
           f'<g transform="translate({number(sx)} {number(head)}) scale({k} 1)"><path d="M-24-9L{reach} 16v4L-24-4z" fill="#FFC93C"/><path d="M-24-4L{reach} 20v-1.500L-24-6z" fill="#D98A05"/><rect x="-26" y="-7" width="9" height="11" rx="1.500" fill="#7D92A8"/><path d="M0-20L-21-7M0-20L{reach - 14} 11" stroke="#4E6378" stroke-width="1.200"/><path d="M-3 0l3-21 3 22z" fill="#E39A0B"/>'
           f'<rect x="-5" y="-1" width="10" height="10" rx="1.500" fill="#E5484D"/><rect x="-3.500" y="1" width="7" height="5" fill="url(#glass)"/><path d="M{reach - 10} 15v26" stroke="#4E6378" stroke-width="1.200"/><rect x="{reach - 17}" y="41" width="14" height="6" rx="1" fill="#B97A42"/></g>')
    b.add(Part((x - .1, y - .1, z), (x + .1, y + .1, top + z + .4), svg, shadow=False))


def meadow(width, depth):
    """A piece of ground as the shop sells it."""
    b = Building(width, depth)
    thick = .5
    for face, color in (([(0, depth, 0), (width, depth, 0), (width, depth, -thick), (0, depth, -thick)], "#B5793F"),
                        ([(width, depth, 0), (width, 0, 0), (width, 0, -thick), (width, depth, -thick)], "#8A5A2E")):
        b.ground += polygon(face, color)
    b.ground += "".join(polygon([(x, y, 0), (x + 1, y, 0), (x + 1, y + 1, 0), (x, y + 1, 0)], ("#7CCB66", "#8FD97A")[(x + y) % 2]) for x in range(width) for y in range(depth))
    for a, c in (((0, depth), (width, depth)), ((width, depth), (width, 0))):  # grass hangs over the edge
        steps = 24
        fringe = [project(a[0] + (c[0] - a[0]) * i / steps, a[1] + (c[1] - a[1]) * i / steps) for i in range(steps + 1)]
        path = f"M{number(fringe[0][0])} {number(fringe[0][1] - 1)}" + "".join(f"L{number(x)} {number(y + 4 + 5 * (i % 2) + 3 * (i % 3))}" for i, (x, y) in enumerate(fringe)) + f"L{number(fringe[-1][0])} {number(fringe[-1][1] - 1)}z"
        b.ground += f'<path d="{path}" fill="{"#6DBB57" if a[0] == 0 else "#57A347"}"/>'
    b.ground += f'<polyline points="{points([(0, depth, 0), (width, depth, 0), (width, 0, 0)])}" class="edge"/>'
    return b


def crate():
    """The inventory."""
    b = Building(2, 2)
    box = b.box(.3, .3, 0, 1.7, 1.7, .95, "#D9A05F", top="#8A5A34")
    wood = '<path d="M0 12h70M0 24h70M0 36h70" stroke="#8A5A2E" stroke-opacity=".6" stroke-width="1.500"/><path d="M0 0h9v48H0zM61 0h9v48h-9zM0 0h70v6H0zM0 41h70v7H0z" fill="#B97A42"/><path d="M9 41L55 6h7v2L15 41z" fill="#B97A42"/>'
    box.left(wood).right(wood)
    box.top('<rect x="6" y="6" width="58" height="58" fill="#4A2E1C"/>')
    return b


BIBS = "#F2870A", "#FFC93C"


def on_pitch(x, y, svg):
    sx, sy = project(x, y)
    return f'<g transform="translate({number(sx)} {number(sy)})">{svg}</g>'


def heading(dx, dy):
    return round(math.degrees(math.atan2(dx, -dy)) / 45) * 45 % 360


def dribble(time):
    """One runs around four cones, the ball at the foot."""
    angle = 2 * math.pi * time
    x, y = 2.6 + .62 * math.cos(angle), 2.9 + .62 * math.sin(angle)
    dx, dy = -math.sin(angle), math.cos(angle)
    whole, _ = figures.Figure(heading(dx, dy), shirt=BIBS[0], trousers="#F7F9FC", shorts=True).draw(2 * math.pi * time * 5, 5.4)
    return [(x + y, on_pitch(x, y, SHADOW + whole)), (x + y + (dx + dy) * .18, on_pitch(x + dx * .18, y + dy * .18, BALL))] + [
        (a + b, on_pitch(a, b, CONE)) for a, b in ((2.3, 2.6), (2.9, 2.6), (2.3, 3.2), (2.9, 3.2))]


def passing(time):
    """Two play the ball to each other."""
    there = 1 - abs(2 * time - 1)
    ease = there * there * (3 - 2 * there)
    a, b = (4.3, 3.4), (4.3, 5.2)
    things = [(a[1] + (b[1] - a[1]) * ease + a[0], on_pitch(a[0], a[1] + .2 + (b[1] - a[1] - .4) * ease, BALL))]
    for (x, y), facing, kick in ((a, 180, time < .12 or time > .94), (b, 0, .44 < time < .6)):
        whole, _ = figures.Figure(facing, shirt=BIBS[1], trousers="#37598C", shorts=True, hair="#2B1B17").draw(1.4 if kick else 0, 6 if kick else .8)
        things.append((x + y, on_pitch(x, y, SHADOW + whole)))
    return things


def jumping(time):
    """Three do jumping jacks."""
    up = abs(math.sin(2 * math.pi * time)) * 7
    things = []
    for i in range(3):
        whole, _ = figures.Figure(135, shirt=BIBS[0], trousers="#F7F9FC", shorts=True, hair=("#5A331A", "#D9A441", "#2B1B17")[i]).draw(math.pi / 2 * (up > 3), 2.5, up, raised=up > 3)
        things.append((i, on_pitch(2 + i * .6, 5.4 + i * .1, SHADOW + whole)))
    return things


def headers(time):
    """One keeps the ball in the air."""
    height = 1 - (2 * time - 1) ** 2
    whole, _ = figures.Figure(90, shirt=BIBS[1], trousers="#37598C", shorts=True, hair="#8A5A34").draw(.3, .6, max(0, .12 - height) * 26)
    return [(0, on_pitch(4.2, 6.6, SHADOW + whole)), (1, on_pitch(4.2, 6.6, f'<g transform="translate(3 {number(-34 - 30 * height)})">{BALL}</g>'))]


SHADOW = '<ellipse cx="3" cy=".5" rx="8" ry="3.600" fill="#12283A" fill-opacity=".25"/>'
BALL = ball(0, -3.4, 3.6)
CONE = '<path d="M-4.500 0L-1.100-9h2.200L4.500 0q-4.500 2.400-9 0z" fill="#F2870A"/><path d="M-3-3.600q3 1.500 6 0l-.9-2.500q-2.100 1-4.200 0z" fill="#fff"/>'


def training():
    """What the pitch shows while the team trains: four animations, 30 steps a second."""
    for number_, (steps, draw, reach) in enumerate(((60, dribble, (90, 40, 190)), (48, passing, (130, 40, 270)), (24, jumping, (210, 40, 240)), (30, headers, (170, 40, 300)))):
        for step in range(steps):
            things = sorted(draw(step / steps), key=lambda thing: thing[0])
            yield f"player{number_}_animation{step + 1:02}.png", reach, "".join(svg for _, svg in things)
    yield "ball.png", (9, 9, 9), ball(0, 0, 8)


# What is laid cell by cell, and joins its neighbours.
ROADS = {"road": road, "gravel": gravel, "asphalt": asphalt, "carpet": carpet}
FENCES = {"fence": fence, "hedge": low_hedge, "wall": brick_wall, "rope": rope}
