"""The stands around the pitch, in three levels, from the front and from behind."""
import math
import random

from details import flagpole, planks, pole
from isometric import Box, Building, Mirror, Part, number, on_ground, on_left, points, polygon, project, tone

SIDE = 3
CONCRETE, WOOD = "#DCE1E6", "#C98B4E"
# rows of each tier: (first row's front edge, depth of a row, height of the first, rise of each, how many)
TIERS = {
    1: [(2.7, .4, .2, .15, 5)],
    2: [(2.72, .33, .3, .14, 7)],
    3: [(2.74, .3, .28, .13, 5), (1.24, .2, 1.25, .17, 5)],
}
ROOF = {2: (2.0, 1.5, 1.95), 3: (2.75, 1.75, 2.65)}  # height at the front edge, how far it reaches, height at the rear
CHAIRS = {1: "7 3", 2: "5.2 2", 3: "5.2 2"}


def front(level):
    """Seen from the pitch: the rows rise towards the origin's side."""
    b = Building(SIDE, SIDE)
    color = WOOD if level == 1 else CONCRETE
    steps, chairs = "", ""
    for edge, depth, height, rise, count in TIERS[level]:
        for i in reversed(range(count)):
            y0, top = edge - depth * (i + 1), height + rise * i
            steps += Box(0, y0, 0, SIDE, y0 + depth, top, color).body
            back = on_left(0, y0 + .09, top + .15, rows_of_seats(level))
            seat = on_ground(0, y0 + .1, f'<path d="M0 4H150" stroke="{{club0}}" stroke-width="7" stroke-dasharray="{CHAIRS[level]}"/>', top + .045)
            chairs += back + seat
    (edge, depth, height, rise, count) = TIERS[level][-1]
    rear = edge - depth * count
    top = height + rise * (count - 1)
    b.add(Part((0, rear, 0), (SIDE, 2.74, top), steps))
    b.add(Part((0, rear, .1), (SIDE, 2.74, top + .01), chairs, club=True, shadow=False))
    if level == 1:
        wall = b.box(0, rear - .08, 0, SIDE, rear, top + .42, "#E9D3A8", top="#F4E3C3")
        wall.left(planks(wall.width, wall.height, 7))
        barrier(b, 2.86, "#fff")
        for x in (.12, 1.5, 2.88):
            flagpole(b, x, rear - .04, top + .42, .75, waves=False)
        return b
    wall = b.box(0, rear - .12, 0, SIDE, rear, top + .32, "#C8D3DE", top="#F2F6FA")
    if level == 3:  # boxes below the upper tier
        front_of_boxes = b.box(0, 1.24, .85, SIDE, 1.32, 1.42, "#35506E", top="#F2F6FA", shadow=False)
        front_of_boxes.left("".join(f'<rect x="{x}" y="12" width="21" height="13" fill="url(#glass)"/>' for x in range(3, 140, 24))
                            + '<rect width="150" height="9" fill="#fff"/><path d="M0 4.500h150" stroke="{club1}" stroke-width="5"/>')
    barrier(b, 2.86, "#E5484D" if level == 2 else "#fff")
    roof(b, level, rear - .12)
    return b


def rows_of_seats(level):
    return (f'<path d="M0 4.500H150" stroke="{{club1}}" stroke-width="7.500" stroke-dasharray="{CHAIRS[level]}"/>'
            f'<path d="M0 1.500H150" stroke="{{club0}}" stroke-width="1.800" stroke-dasharray="{CHAIRS[level]}"/>')


def barrier(b, y, color):
    """Boards between the stand and the pitch."""
    board = b.box(0, y, 0, SIDE, y + .06, .24, color, shadow=False)
    board.left('<rect x="4" y="2.500" width="42" height="7" rx="1" fill="#2F86D6"/><rect x="54" y="2.500" width="42" height="7" rx="1" fill="#FFC93C"/><rect x="104" y="2.500" width="42" height="7" rx="1" fill="#2E9E5B"/>')


def roof(b, level, rear, seen_from_behind=False):
    front_height, reach, rear_height = ROOF[level]
    y0, y1 = rear - .06, rear + reach
    thick = .1
    pillars = (.08, 1.5, 2.92)
    for x in pillars:
        b.add(Part((x - .05, y1 - .5, 1), (x + .05, y1 - .4, front_height), pole(x, y1 - .42, 1.0, front_height - .02, 3.4), shadow=False))
    under = [(0, y1, front_height - thick), (SIDE, y1, front_height - thick), (SIDE, y1, front_height), (0, y1, front_height)]
    top = [(SIDE, y1, front_height), (0, y1, front_height), (0, y0, rear_height), (SIDE, y0, rear_height)]
    end = [(SIDE, y1, front_height), (SIDE, y0, rear_height), (SIDE, y0, rear_height - thick), (SIDE, y1, front_height - thick)]
    color = "#F4F8FC" if level == 3 else "#DDE7F0"
    ribs = "".join(polygon_line((x, y0, rear_height), (x, y1, front_height)) for x in (.5, 1, 1.5, 2, 2.5))
    svg = (polygon(top, tone(color, 1)) + f'<path d="{ribs}" stroke="#7F97B2" stroke-opacity=".55" stroke-width="1.600"/>'
           + polygon(end, tone(color, .74)) + f'<polyline points="{points([top[1], top[0], end[1]])}" class="edge"/>')
    b.add(Part((0, y0, min(front_height, rear_height) - thick), (SIDE, y1, max(front_height, rear_height)), svg))
    b.add(Part((0, y1, front_height - thick), (SIDE, y1 + .01, front_height), polygon(under, "{club1}"), club=True, shadow=False))
    if level == 3:
        lights = "".join(f'<circle cx="{x}" cy="2.500" r="2.300" fill="#FFFBE0"/>' for x in range(9, 150, 12))
        b.add(Part((0, y1 + .01, front_height - thick), (SIDE, y1 + .02, front_height), on_left(0, y1, front_height, lights), shadow=False))


def polygon_line(a, b):
    (ax, ay), (bx, by) = project(*a), project(*b)
    return f"M{number(ax)} {number(ay)}L{number(bx)} {number(by)}"


def rear(level):
    """Seen from outside: the rows fall away from us, so that the wall behind them shows."""
    b = Building(SIDE, SIDE)
    heights = {1: 1.22, 2: 1.46, 3: 2.25}
    top = heights[level]
    edge = SIDE - .2
    # the rows from behind, the lowest first
    steps, chairs, reach = "", "", 0
    for first, depth, height, rise, count in TIERS[level]:
        for i in range(count):
            y0, row = SIDE - (first - depth * i), height + rise * i
            y1 = min(y0 + depth, edge - .3)
            if y1 - y0 < .05:
                continue
            steps += Box(0, y0, 0, SIDE, y1, row, WOOD if level == 1 else CONCRETE).body
            reach = max(reach, row)
            if height > 1:
                continue
            chairs += on_ground(0, y1 - .12, f'<path d="M0 0H150" stroke="{{club0}}" stroke-width="4" stroke-dasharray="{CHAIRS[level]}"/>', row + .14)
            chairs += on_left(0, y1 - .06, row + .16, f'<path d="M0 3.500H150" stroke="{{club1}}" stroke-width="7" stroke-dasharray="{CHAIRS[level]}"/>')
    b.add(Part((0, .2, 0), (SIDE, edge - .36, reach), steps))
    b.add(Part((0, .2, .1), (SIDE, edge - .36, reach + .01), chairs, club=True, shadow=False))
    if level == 1:
        wall = b.box(0, edge - .1, 0, SIDE, edge, top, "#E9D3A8", top="#F4E3C3")
        wall.left(planks(wall.width, wall.height, 7) + "".join(f'<path d="M{x} 0v{wall.height:g}" stroke="#A97B45" stroke-width="4"/>' for x in (6, 75, 144)))
        b.add(Part((0, edge, .5), (SIDE, edge + .01, .9), on_left(0, edge, top, banner(18, 14)), club=True, shadow=False))
        for x in (.12, 1.5, 2.88):
            flagpole(b, x, edge - .05, top, .75, waves=False)
        return b
    wall = b.box(0, edge - .35, 0, SIDE, edge, top, "#E4EBF1" if level == 2 else "#EEF3F8", top="#F2F6FA")
    openings = "".join(f'<path d="M{x} {wall.height:g}v-22a10 10 0 0 1 20 0v22z" fill="#33475E"/><path d="M{x + 3} {wall.height:g}v-21a7 7 0 0 1 14 0v21z" fill="#1E2E42"/>' for x in (15, 65, 115))
    glass = f'<rect x="0" y="{34 if level == 3 else 24}" width="150" height="{22 if level == 3 else 11}" fill="url(#glass)"/>' + "".join(
        f'<path d="M{x} {34 if level == 3 else 24}v{22 if level == 3 else 11}" stroke="#fff" stroke-width="1.600"/>' for x in range(0, 151, 15))
    wall.left(glass + openings + "".join(f'<rect x="{x - 3}" y="0" width="6" height="{wall.height:g}" fill="#C4D0DB"/>' for x in (3, 50, 100, 147)))
    b.add(Part((0, edge, top - .5), (SIDE, edge + .01, top), on_left(0, edge, top, banner(6, 13)), club=True, shadow=False))
    front_height, reach, rear_height = ROOF[level]
    y1, y0, thick = edge + .08, edge - reach + .1, .1
    color = "#F4F8FC" if level == 3 else "#DDE7F0"
    roof_top = [(SIDE, y1, rear_height), (0, y1, rear_height), (0, y0, front_height), (SIDE, y0, front_height)]
    rim = [(0, y1, rear_height - thick), (SIDE, y1, rear_height - thick), (SIDE, y1, rear_height), (0, y1, rear_height)]
    end = [(SIDE, y1, rear_height), (SIDE, y0, front_height), (SIDE, y0, front_height - thick), (SIDE, y1, rear_height - thick)]
    for x in (.06, 1, 2, 2.94):
        b.add(Part((x - .04, edge - .1, top), (x + .04, edge - .02, rear_height - thick), pole(x, edge - .06, top, rear_height - .04, 3.4), shadow=False))
    ribs = "".join(polygon_line((x, y0, front_height), (x, y1, rear_height)) for x in (.5, 1, 1.5, 2, 2.5))
    b.add(Part((0, y0, rear_height - thick), (SIDE, y1, front_height),
               polygon(roof_top, tone(color, 1)) + f'<path d="{ribs}" stroke="#7F97B2" stroke-opacity=".55" stroke-width="1.600"/>' + polygon(end, tone(color, .74))
               + f'<polyline points="{points([roof_top[1], roof_top[0], end[1]])}" class="edge"/>'))
    b.add(Part((0, y1, rear_height - thick), (SIDE, y1 + .01, rear_height), polygon(rim, "{club1}"), club=True, shadow=False))
    return b


def banner(y, height):
    return (f'<rect x="0" y="{y}" width="150" height="{height}" fill="{{club1}}"/><path d="M0 {y + 1}h150" stroke="{{club0}}" stroke-width="2"/>'
            f'<path d="M0 {y + height - 1}h150" stroke="{{club2}}" stroke-width="2"/>')


def rows(level, from_behind):
    """Where people sit, the rear row first: (y, z)."""
    return sorted((SIDE - (edge - depth * i) + depth - .16 if from_behind else edge - depth * (i + 1) + .14, height + rise * i)
                  for edge, depth, height, rise, count in TIERS[level] for i in range(count))


def is_hidden(level, from_behind, x, y, z):
    """Whether the roof or the rear wall stands between us and a place: on the line that rises towards us."""
    if from_behind:
        far = SIDE - .55 - y
        if far < 0 or x + far < SIDE and z + far < {1: 1.22, 2: 1.46, 3: 2.25}[level]:
            return True
    if level == 1:
        return False
    height, reach, _ = ROOF[level]
    up = height - .1 - z
    edge, depth, _, _, count = TIERS[level][-1]
    first, last = (SIDE - .1 - reach, SIDE) if from_behind else (0, edge - depth * count - .12 + reach)
    return x + up < SIDE and first < y + up < last


CROWD = 24  # different spectators


def crowd(from_behind):
    """They as they sit and, `up`, with their arms in the air."""
    chance = random.Random(7)
    out = ""
    for i in range(CROWD):
        shirt = ("#2F86D6", "#F7F9FC", "#2F86D6", "#FFC93C", "#5CB0F2", "#F7F9FC", "#E5484D", "#3E4E68")[i % 8]
        hair, skin = chance.choice(("#5A331A", "#2B1B17", "#D9A441", "#8A5A34")), chance.choice(("#F6C9A0", "#F6C9A0", "#E3A878", "#A9693F", "#7A4A2E"))
        head = f'<circle cy="-9.800" r="2.500" fill="{hair if from_behind else skin}"/>' + ("" if from_behind else f'<path d="M-2.600-9.800c0-4 5.200-4 5.200 0-1.500-1.200-3.700-1.200-5.200 0z" fill="{hair}"/>')
        body = f'<path d="M-3.200 0v-5q0-2.500 3.200-2.500t3.200 2.500v5z" fill="{shirt}"/>{head}'
        out += f'<g id="s{i}">{body}</g><g id="up{i}"><path d="M-2.600-6.500l-1.600-5.500M2.600-6.500l1.600-5.500" stroke="{skin}" stroke-width="1.500" stroke-linecap="round"/>{body}</g>'
    return f"<defs>{out}</defs>"


def spectators(level, turn, time):
    """They jump up one after the other; `time` goes from 0 to 1. Needs `crowd` in the same document."""
    from_behind = turn in (1, 2)
    chance = random.Random(level * 10 + turn)
    out = ""
    for row, (y, z) in enumerate(rows(level, from_behind)):
        for seat in range(20):
            who, phase, lively, absent = chance.randrange(CROWD), chance.random(), chance.random(), chance.random() < .12
            if absent or any(is_hidden(level, from_behind, (seat + .5) * SIDE / 20, y, z + up) for up in (0, .3)):
                continue
            wave = math.sin(2 * math.pi * (time + (phase if lively < .5 else seat / 20 + row * .07)))
            sx, sy = project((seat + .5) * SIDE / 20, y, z)
            out += f'<use href="#{"up" if wave > .35 else "s"}{who}" x="{-sx if turn in (1, 3) else sx:.0f}" y="{sy - max(0, wave) * 4.5:.0f}"/>'
    return out


def stand(level, turn):
    """0 to 3: on the pitch's N, E, S or W side, its back to that side."""
    draw = front if turn in (0, 3) else rear
    if turn in (0, 2):
        return draw(level)
    with Mirror():
        return draw(level)
