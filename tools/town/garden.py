"""Places to rest and to look at, and what grows there."""
import math

from details import ball, bench, blob, bush, pad, person, pole
from facilities import CUP
from festival import disc, tent
from isometric import Building, Part, number, on_ground, project


def cherry_tree():
    b = Building(1, 1)
    x, y = project(.5, .5)
    trunk = '<path d="M-5 0q3-14 0-30l-12-16 4-2 12 12 6-16 4 1-4 20q-1 16 3 31-6 3.500-13 0z" fill="#7A4A3A"/><path d="M1 1.500q3-16 1-32l5 1q-2 16 1 30-3 1.500-7 1z" fill="#55302A"/>'
    crown = "".join(blob(dx, dy, r, "url(#blossom)") for dx, dy, r in ((20, -44, 16), (-21, -46, 16), (0, -42, 17), (-12, -64, 17), (13, -66, 16), (0, -80, 13)))
    petals = "".join(f'<circle cx="{number(math.cos(i * 2.4) * (6 + i * 1.5))}" cy="{number(-58 + math.sin(i * 2.4) * (6 + i * 1.25))}" r="2.200" fill="#fff" fill-opacity=".85"/>' for i in range(18))
    fallen = "".join(f'<ellipse cx="{number(math.cos(i * 2.4) * (8 + i * 1.3))}" cy="{number(2 + math.sin(i * 2.4) * (4 + i * .6))}" rx="2" ry="1.100" fill="#FFC2D4"/>' for i in range(14))
    b.ground += f'<g transform="translate({number(x)} {number(y)})">{fallen}</g>'
    b.add(Part((.25, .25, 0), (.75, .75, 1.85), '<defs><radialGradient id="blossom" cx=".35" cy=".25" r=".85"><stop offset="0" stop-color="#FFE6EE"/><stop offset=".5" stop-color="#FFA9C4"/><stop offset="1" stop-color="#D9648E"/></radialGradient></defs>'
               f'<g transform="translate({number(x)} {number(y)})">{trunk}{crown}{petals}</g>'))
    return b


def birch():
    b = Building(1, 1)
    x, y = project(.5, .5)
    marks = "".join(f'<path d="M{-3.5 + i % 3 * 2} {-8 - i * 9}h{3 + i % 2 * 2}" stroke="#3E4E58" stroke-width="1.800" stroke-linecap="round"/>' for i in range(7))
    leaves = "".join(blob(dx, dy, r, "url(#birch)") for dx, dy, r in ((11, -52, 12), (-12, -56, 12), (1, -60, 13), (9, -76, 12), (-8, -78, 12), (1, -94, 11), (2, -106, 7)))
    shine = "".join(f'<path d="M{dx} {dy}q2.500-3 6 0" stroke="#F3FFB8" stroke-opacity=".8" stroke-width="1.600" fill="none" stroke-linecap="round"/>' for dx, dy in ((-17, -61), (-12, -84), (-4, -98), (4, -80), (-2, -64), (7, -57)))
    b.add(Part((.28, .28, 0), (.72, .72, 2.1), '<defs><radialGradient id="birch" cx=".35" cy=".25" r=".85"><stop offset="0" stop-color="#E4F58A"/><stop offset=".5" stop-color="#A6D04A"/><stop offset="1" stop-color="#5E9A36"/></radialGradient></defs>'
               f'<g transform="translate({number(x)} {number(y)})"><path d="M-4 0l1-66h6l1 66q-4 2.500-8 0z" fill="#F7F9FC"/><path d="M1 1.300V-66h2l1 66q-1.500 1-3 1.300z" fill="#B9C3CC"/>{marks}{leaves}{shine}</g>'))
    return b


def lantern():
    b = Building(1, 1)
    b.box(.4, .4, 0, .6, .6, .1, "#4E5C6E", top="#7D8C9E")
    x, y = project(.5, .5)
    b.add(Part((.45, .45, .1), (.55, .55, 1.6), f'<g transform="translate({number(x)} {number(y)})">' + '<path d="M-2.200-4V-62h4.400v58z" fill="#33415A"/><path d="M-5-20h10v4H-5zM-4-44h8v3h-8z" fill="#33415A"/><path d="M0-58q-18-1-19 8M0-58q18-1 19 8" fill="none" stroke="#33415A" stroke-width="3"/>'
               + "".join(f'<circle cx="{dx}" cy="{dy}" r="15" fill="url(#shine)"/><path d="M{dx - 5.5} {dy - 6}h11l-2 13h-7z" fill="#FFF3B8" stroke="#33415A" stroke-width="1.500"/><path d="M{dx - 7} {dy - 6}l7-6 7 6z" fill="#33415A"/>' for dx, dy in ((-19, -39), (19, -39), (0, -69))) + '</g>'))
    return b


def park_bench():
    b = Building(1, 1)
    b.ground += on_ground(0, 0, '<rect x="6" y="9" width="38" height="32" rx="5" fill="#D9CDB4"/>')
    for x in (.2, .74):
        b.box(x, .36, 0, x + .06, .66, .2, "#33415A")
        b.box(x, .3, 0, x + .06, .34, .48, "#33415A", shadow=False)
    b.box(.13, .34, .34, .87, .38, .42, "#C98B4E", shadow=False)
    b.box(.13, .34, .46, .87, .38, .54, "#C98B4E", shadow=False)
    for y in (.4, .49, .58):
        b.box(.13, y, .2, .87, y + .07, .24, "#C98B4E", top="#E0AE72", shadow=False)
    person(b, .38, .52, "#2F86D6", "#D9A441", z=.1, scale=.95)
    bush(b, .84, .84, .11, "#FF8FA3")
    bush(b, .16, .84, .11, "#FFD95A")
    return b


def pond():
    b = Building(2, 2)
    x, y = project(1, 1)
    stones = "".join(f'<ellipse cx="{number(x + 76 * math.cos(t))}" cy="{number(y + 36 * math.sin(t))}" rx="{8 + i % 3 * 1.5}" ry="{5 + i % 2}" fill="{("#C3CED8", "#9FB0BE", "#DCE4EA")[i % 3]}"/>' for i, t in enumerate(2 * math.pi * k / 28 for k in range(28)))
    lilies = "".join(f'<path d="M{number(x + dx)} {number(y + dy)}l7-3a8 4.500 0 1 0 1 3z" fill="#4FA53C"/>' + (f'<circle cx="{number(x + dx - 1)}" cy="{number(y + dy - 3)}" r="3.400" fill="#FF9DB8"/><circle cx="{number(x + dx - 1)}" cy="{number(y + dy - 4)}" r="1.500" fill="#FFE37A"/>' if flower else "") for dx, dy, flower in ((-38, 4, 1), (-24, 14, 0), (26, -14, 1), (40, 2, 0)))
    duck = '<path d="M-9 0c-2-7 4-8 8-5 5 2 9 0 11-2 1 7-4 11-10 11-5 0-8-1-9-4z" fill="#fff"/><circle cx="-7" cy="-7" r="4.200" fill="#2E8B57"/><path d="M-11-7l-4 1.500 4 1z" fill="#F2870A"/><circle cx="-8" cy="-8" r=".8" fill="#1C2B3A"/><path d="M0-1q4 3 8 0" stroke="#B9C6D3" stroke-width="1.500" fill="none"/>'
    b.ground += (f'<ellipse cx="{number(x)}" cy="{number(y)}" rx="84" ry="41" fill="#6FAF52"/><ellipse cx="{number(x)}" cy="{number(y)}" rx="74" ry="35" fill="#2B8CCB"/><ellipse cx="{number(x)}" cy="{number(y + 2)}" rx="72" ry="32.500" fill="url(#water)"/>'
                 f'<path d="M{number(x - 50)} {number(y - 8)}q10-5 22 0M{number(x + 4)} {number(y + 20)}q12 5 24 0" stroke="#fff" stroke-opacity=".8" stroke-width="2" fill="none" stroke-linecap="round"/>{stones}{lilies}')
    for px, py, flip in ((.95, 1.05, 1), (1.3, .95, -.8)):
        sx, sy = project(px, py)
        b.add(Part((px - .1, py - .1, 0), (px + .1, py + .1, .2), f'<g transform="translate({number(sx)} {number(sy)}) scale({flip} {abs(flip)})">{duck}</g>', shadow=False))
    for px, py in ((.25, .55), (.2, .7), (.55, .22)):
        sx, sy = project(px, py)
        b.add(Part((px - .05, py - .05, 0), (px + .05, py + .05, .7), f'<g transform="translate({number(sx)} {number(sy)})"><path d="M0 0q-1-18 0-30M4 0q4-14 3-24M-4 0q-4-10-5-18" stroke="#4E8F3E" stroke-width="2" fill="none"/><path d="M0-28v-10M7-22v-8" stroke="#7A4A2A" stroke-width="4" stroke-linecap="round"/></g>', shadow=False))
    return b


def pavilion():
    b = Building(2, 2)
    b.add(Part((.15, .15, 0), (1.85, 1.85, .16), disc(1, 1, 0, .84, "#A9B3BD") + disc(1, 1, .12, .84, "#EEF1F4") + disc(1, 1, .12, .72, "#DDD1B8"), shadow=False))
    b.ground += disc(1.08, .96, 0, .92, "#12283A", ' fill-opacity=".2"')
    for i in range(8):
        t = 2 * math.pi * (i + .5) / 8
        x, y = 1 + .66 * math.cos(t), 1 + .66 * math.sin(t)
        b.add(Part((x - .04, y - .04, .14), (x + .04, y + .04, 1.15), pole(x, y, .14, 1.18, 4.4, "#F7F9FC"), shadow=False))
    bench(b, .8, .72)
    person(b, .85, 1.05, "#E5484D", "#5A331A", z=.14)
    person(b, 1.12, 1.0, "#FFF6E2", "#D9A441", z=.14)
    cx, cy = project(1, 1)
    b.add(Part((.1, .1, 1.16), (1.9, 1.9, 2.1), disc(1, 1, 1.14, .86, "#1D5A9E") + tent(1, 1, 1.2, .88, .62, ("#3A8FD9", "#5CABEC"), 8) + f'<circle cx="{number(cx)}" cy="{number(cy - 95)}" r="4.500" fill="url(#gold)"/>', shadow=False))
    for x, y in ((.14, 1.84), (1.84, .14)):
        bush(b, x, y, .12, "#fff")
    return b


def giant_ball():
    b = Building(2, 2)
    pad(b, "#DDD5C3", "#B0A58D")
    x, y = project(1, 1)
    b.ground += disc(1.12, .94, 0, .62, "#12283A", ' fill-opacity=".26"')
    b.add(Part((.62, .62, 0), (1.38, 1.38, .3), disc(1, 1, .02, .46, "#8FA0B0") + disc(1, 1, .14, .46, "#EEF2F5"), shadow=False))
    b.add(Part((.5, .5, .3), (1.5, 1.5, 1.8), ball(x, y - 50, 46), shadow=False))
    for place in ((.2, 1.8), (1.8, .2), (1.8, 1.8)):
        bush(b, *place, .14, "#FFD95A")
    person(b, 1.35, 1.72, "#FFC93C", "#5A331A")
    return b


def trophy():
    b = Building(1, 1)
    pad(b, "#DDD5C3", "#B0A58D")
    b.box(.22, .22, 0, .78, .78, .14, "#27313E", top="#4E5C6E")
    block = b.box(.3, .3, .14, .7, .7, .62, "#3E4E68", top="#5B6D89")
    block.left('<rect x="3.500" y="7" width="13" height="8" rx="1" fill="url(#gold)"/>')
    x, y = project(.5, .5, .62)
    b.add(Part((.32, .32, .62), (.68, .68, 1.7), f'<g transform="translate({number(x)} {number(y)}) scale(1.250)">{CUP}</g>', shadow=False))
    return b


def rose_arch():
    b = Building(2, 1)
    b.ground += on_ground(0, 0, '<rect x="30" y="1" width="40" height="48" fill="#D9CDB4"/>')
    (ax, ay), (bx, by) = project(.45, .5), project(1.55, .5)
    for i in range(19):
        t = i / 18
        lift = 88 * math.sin(math.pi * (.06 + .88 * t)) ** .55
        x, y = ax + (bx - ax) * (.5 - .5 * math.cos(math.pi * t)), ay + (by - ay) * (.5 - .5 * math.cos(math.pi * t)) - (0 if i in (0, 18) else lift)
        if i in (0, 18):
            continue
        px = .45 + 1.1 * (.5 - .5 * math.cos(math.pi * t))
        dx, dy = ((-4, -3), (4, 2), (1, -6))[i % 3]
        flowers = f'<circle cx="{number(x + dx)}" cy="{number(y + dy)}" r="3.600" fill="{("#E5484D", "#FF8FA3", "#fff")[i % 3]}"/><circle cx="{number(x + dx)}" cy="{number(y + dy)}" r="1.300" fill="#FFE37A"/>'
        b.add(Part((px - .02, .45, .3), (px + .02, .55, 1.9), blob(x, y, 10) + flowers, shadow=False))
    for x, color in ((.45, "#E5484D"), (1.55, "#FF8FA3")):
        sx, sy = project(x, .5)
        b.add(Part((x - .1, .4, 0), (x + .1, .6, 1), "".join(blob(sx + (i % 2 * 4 - 2), sy - 6 - i * 9, 9.5) + f'<circle cx="{number(sx + (i % 2 * 8 - 4))}" cy="{number(sy - 8 - i * 9)}" r="3" fill="{color}"/>' for i in range(6))))
    return b


ALL = {"cherry_tree": cherry_tree, "birch": birch, "lantern": lantern, "park_bench": park_bench, "pond": pond, "pavilion": pavilion, "giant_ball": giant_ball, "trophy": trophy, "rose_arch": rose_arch}
