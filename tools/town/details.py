"""Things that belong to a house: windows, doors, awnings, flags, plants, cars."""
import math

from isometric import CELL, CLUB, Part, mix, number, on_ground, points, polygon, project, tone


# On a wall, in pixels from its upper left corner.
def window(x, y, width, height, frame="#fff", bars=1, sill=True):
    out = f'<rect x="{x - 1.6}" y="{y - 1.6}" width="{width + 3.2}" height="{height + 3.2}" rx="1.2" fill="{frame}"/>'
    out += f'<rect x="{x}" y="{y}" width="{width}" height="{height}" fill="url(#glass)"/>'
    out += f'<path d="M{x + width * .18:g} {y}h{width * .3:g}l{-width * .38:g} {height}H{x}v{-height * .45:g}z" fill="#fff" fill-opacity=".38"/>'
    out += f'<path d="M{x} {y + .8}h{width}" stroke="#17406E" stroke-opacity=".45" stroke-width="1.6"/>'
    for bar in range(1, bars + 1):
        out += f'<path d="M{x + width * bar / (bars + 1):g} {y}v{height}" stroke="{frame}" stroke-width="1.5"/>'
    if sill:
        out += f'<rect x="{x - 3}" y="{y + height + 1}" width="{width + 6}" height="2.6" rx="1" fill="{mix(frame, "#6B7F95", .3) if frame != "#fff" else "#D8E2EC"}"/>'
    return out


def windows(xs, y, width, height, **look):
    return "".join(window(x, y, width, height, **look) for x in xs)


def flower_box(x, y, width):
    out = f'<rect x="{x}" y="{y}" width="{width}" height="5" rx="1.5" fill="#9A5B2E"/>'
    for i in range(int(width // 4)):
        out += f'<circle cx="{x + 2 + i * 4}" cy="{y - .5 - i % 2}" r="2.4" fill="{("#FF6B7E", "#FFD23C", "#fff")[i % 3]}"/>'
    return f'<path d="M{x} {y + 1}q{width / 2:g}-8 {width} 0z" fill="#4FA53C"/>' + out


def door(x, height, wall, width=15, tall=26, color="#8A5A34", glass=False):
    """Its foot is the wall's."""
    y = wall - tall
    out = f'<rect x="{x - 2}" y="{y - 2}" width="{width + 4}" height="{tall + 2}" rx="1.5" fill="#fff"/>'
    out += f'<rect x="{x}" y="{y}" width="{width}" height="{tall}" fill="{"url(#glass)" if glass else color}"/>'
    if glass:
        return out + f'<path d="M{x + width / 2:g} {y}v{tall}" stroke="#fff" stroke-width="1.6"/><path d="M{x + 2} {y + 2}l{width * .4:g} 0-{width * .4:g} {tall * .5:g}z" fill="#fff" fill-opacity=".4"/>'
    return out + (f'<rect x="{x + 2.5}" y="{y + 3}" width="{width - 5}" height="{tall * .34:g}" rx="1" fill="url(#glass)"/>'
                  f'<circle cx="{x + width - 3.5}" cy="{y + tall * .58:g}" r="1.4" fill="#FFD95A"/>')


def planks(width, height, step=6, opacity=.13):
    return f'<path d="{"".join(f"M0 {y}h{width:g}" for y in range(step, int(height), step))}" stroke="#3B2A1A" stroke-opacity="{opacity}" stroke-width="1"/>'


def bricks(width, height, opacity=.12):
    out = planks(width, height, 5, opacity)
    lines = "".join(f"M{x + (row % 2) * 5} {row * 5}v5" for row in range(int(height // 5)) for x in range(5, int(width) - 5, 10))
    return out + f'<path d="{lines}" stroke="#3B2A1A" stroke-opacity="{opacity}" stroke-width="1"/>'


def ball(x, y, r):
    return (f'<g transform="translate({number(x)} {number(y)}) scale({r / 26:.3f})"><circle r="26" fill="url(#leather)"/>'
            '<path d="M0-9.600 9.100-3 5.600 7.800-5.600 7.800-9.100-3zM0-18.200 7.600-20.200 6.900-25.100A26 26 0 0 0-6.900-25.100L-7.600-20.200zM17.300-5.600 21.600 1 26-1.100A26 26 0 0 0 21.700-14.300L16.900-13.500zM10.700 14.700 5.700 20.800 9.100 24.300A26 26 0 0 0 20.300 16.200L18 11.900zM-10.700 14.700-18 11.900-20.300 16.200A26 26 0 0 0-9.100 24.300L-5.700 20.800zM-17.300-5.600-16.900-13.500-21.700-14.300A26 26 0 0 0-26-1.100L-21.600 1z" fill="#2E4257" stroke="#2E4257" stroke-width="2" stroke-linejoin="round"/>'
            '<circle r="25" fill="none" stroke="#22364A" stroke-width="2.4"/></g>')


def shirt(x, y, size, color="{club1}", dark="{club2}"):
    return (f'<g transform="translate({number(x)} {number(y)}) scale({size / 48:.3f})"><path d="M-10-24c4 5 16 5 20 0l9 4 10 12-9 9-5-4v25c-8 4-22 4-30 0V-3l-5 4-9-9 10-12z" fill="{color}" stroke="{dark}" stroke-width="2.500" stroke-linejoin="round"/>'
            f'<path d="M-10-24c4 5 16 5 20 0" fill="none" stroke="#fff" stroke-width="4"/></g>')


# Standing free.
def awning(building, x0, x1, y, z, out=.3, fall=.2, stripes=6, colors=("#E5484D", "#fff"), side="left"):
    """Before the wall at y (or at x, on the right side), from x0 to x1."""
    svg, club = "", ""  # what takes the club's colour lies on top
    for i in range(stripes):
        a, b = x0 + (x1 - x0) * i / stripes, x0 + (x1 - x0) * (i + 1) / stripes
        color = colors[i % 2]
        if side == "left":
            face = [(a, y, z), (b, y, z), (b, y + out, z - fall), (a, y + out, z - fall)]
            rim = [(a, y + out, z - fall), (b, y + out, z - fall), (b, y + out, z - fall - .09), (a, y + out, z - fall - .09)]
            shade = 1.04, .95
        else:
            face = [(y, a, z), (y, b, z), (y + out, b, z - fall), (y + out, a, z - fall)]
            rim = [(y + out, a, z - fall), (y + out, b, z - fall), (y + out, b, z - fall - .09), (y + out, a, z - fall - .09)]
            shade = .93, .82
        stripe = polygon(face, tone(color, shade[0])) + polygon(rim, tone(color, shade[1]))
        if CLUB in color:
            club += stripe
        else:
            svg += stripe
    if side == "left":
        low, high = (x0, y, z - fall - .1), (x1, y + out, z)
        line = [(x0, y, z), (x1, y, z)]
    else:
        low, high = (y, x0, z - fall - .1), (y + out, x1, z)
        line = [(y, x1, z), (y, x0, z)]
    svg += f'<polyline points="{points(line)}" class="edge"/>'
    building.add(Part(low, high, svg, shadow=False))
    if club:
        building.add(Part(low, high, club, club=True, shadow=False))


def pole(x, y, z0, z1, width=2.4, fill="url(#steel)"):
    (sx, low), (_, high) = project(x, y, z0), project(x, y, z1)
    return f'<rect x="{number(sx - width / 2)}" y="{number(high)}" width="{width}" height="{number(low - high)}" rx="{width / 2:g}" fill="{fill}"/>'


def flag_shape(phase=0, width=26, height=17):
    """The upper and the lower half of a flag that blows to the right of the origin; phase 0 to 1 is one wave."""
    def wave(t):
        return math.sin(2 * math.pi * (t * 1.1 - phase)) * 2.6 * t + t * 1.5

    steps = [i / 8 for i in range(9)]

    def area(indices, low, high):
        there = [(width * steps[i], wave(steps[i]) + low) for i in indices]
        back = [(width * steps[i], wave(steps[i]) + high) for i in reversed(indices)]
        return " ".join(f"{number(x)},{number(y)}" for x, y in there + back)

    def half(color, low, high):
        shade = "".join(f'<polygon points="{area(range(i, i + 2), low, high)}" fill="#1C2358" fill-opacity="{max(0, math.cos(2 * math.pi * (steps[i] * 1.1 - phase))) * .16:.2f}"/>'
                        for i in range(1, 8))
        return f'<polygon points="{area(range(9), low, high)}" fill="{color}"/>{shade}'

    return half("{club1}", 0, height / 2), half("#fff", height / 2, height)


def flagpole(building, x, y, z, height=1.5, waves=True):
    """Its flag takes the club's colour."""
    sx, sy = project(x, y, z + height)
    building.add(Part((x - .03, y - .03, z), (x + .03, y + .03, z + height),
                      pole(x, y, z, z + height) + f'<circle cx="{number(sx)}" cy="{number(sy)}" r="2.4" fill="url(#gold)"/>', shadow=z == 0))
    colored, white = (f'<g transform="translate({number(sx + 1)} {number(sy + 2)})">{svg}</g>' for svg in flag_shape(.1))
    place = (x + .03, y - .3, z + height - .42), (x + .33, y - .03, z + height - .02)
    building.add(Part(*place, white, shadow=False, moves=waves))
    building.add(Part(*place, colored, club=True, shadow=False, moves=waves))
    if waves:
        building.moving += [(sx + 1, sy + 2, 34, lambda time: flag_shape(time)[1], False), (sx + 1, sy + 2, 34, lambda time: flag_shape(time)[0], True)]


def blob(x, y, r, fill="url(#leaves)"):
    return f'<circle cx="{number(x)}" cy="{number(y)}" r="{number(r)}" fill="{fill}"/>'


def bush(building, x, y, size=.2, flowers=None):
    sx, sy = project(x, y)
    r = size * CELL
    svg = blob(sx - r * .7, sy - r * .55, r * .7) + blob(sx + r * .7, sy - r * .5, r * .66) + blob(sx, sy - r * .9, r * .9)
    if flowers:
        svg += "".join(f'<circle cx="{number(sx + dx * r)}" cy="{number(sy + dy * r)}" r="{number(max(1.3, r * .16))}" fill="{flowers}"/>'
                       for dx, dy in ((-.8, -.7), (-.2, -1.3), (.45, -.8), (.9, -.6), (0, -.4), (-.5, -1.1)))
    return building.add(Part((x - size, y - size, 0), (x + size, y + size, size * 2), svg))


def hedge(building, x0, y0, x1, y1, height=.22):
    part = building.box(x0, y0, 0, x1, y1, height, "#4C9E41", top="#6CC24A")
    dots = "".join(f'<circle cx="{(i * 37 % 97) / 97 * part.width:.1f}" cy="{(i * 53 % 89) / 89 * part.depth:.1f}" r="1.5" fill="#A6E06A" fill-opacity=".7"/>'
                   for i in range(int(part.width * part.depth / 40)))
    return part.top(dots)


def round_tree(building, x, y, size=1.0):
    sx, sy = project(x, y)
    s = size
    svg = (f'<path d="M{number(sx - 4 * s)} {number(sy)}q{number(2 * s)} {number(-12 * s)} {number(1 * s)} {number(-30 * s)}h{number(6 * s)}q{number(-1 * s)} {number(18 * s)} {number(1 * s)} {number(30 * s)}q{number(-4 * s)} {number(3 * s)} {number(-8 * s)} 0z" fill="#8A5A34"/>'
           f'<path d="M{number(sx + 1 * s)} {number(sy + 1 * s)}v{number(-30 * s)}h{number(2 * s)}q{number(-1 * s)} {number(18 * s)} {number(1 * s)} {number(30 * s)}z" fill="#5E3A1E"/>')
    for dx, dy, r in ((13, -38, 14), (-14, -40, 14), (2, -34, 15), (-7, -56, 15), (10, -57, 14), (0, -70, 12)):
        svg += blob(sx + dx * s, sy + dy * s, r * s)
    svg += "".join(f'<path d="M{number(sx + dx * s)} {number(sy + dy * s)}q{number(3 * s)} {number(-3 * s)} {number(6 * s)} 0" fill="none" stroke="#D3F58E" stroke-opacity=".7" stroke-width="{number(1.6 * s)}" stroke-linecap="round"/>'
                   for dx, dy in ((-12, -62), (-20, -44), (-2, -74), (-4, -48), (6, -60)))
    return building.add(Part((x - .22 * s, y - .22 * s, 0), (x + .22 * s, y + .22 * s, 1.6 * s), svg))


def pine(building, x, y, size=1.0):
    sx, sy = project(x, y)
    s, svg = size, ""
    svg += f'<rect x="{number(sx - 3 * s)}" y="{number(sy - 12 * s)}" width="{number(6 * s)}" height="{number(13 * s)}" rx="1.500" fill="#7A4A2A"/>'
    for low, wide, tall in ((-8, 20, 30), (-26, 16, 27), (-44, 12, 26)):
        y0 = sy + low * s
        svg += (f'<path d="M{number(sx)} {number(y0 - tall * s)}L{number(sx - wide * s)} {number(y0)}q{number(wide * s)} {number(7 * s)} {number(2 * wide * s)} 0z" fill="#3E9A52"/>'
                f'<path d="M{number(sx)} {number(y0 - tall * s)}l{number(wide * s)} {number(tall * s)}q{number(-wide * .5 * s)} {number(4 * s)} {number(-wide * .8 * s)} {number(3.2 * s)}z" fill="#1F6B45"/>'
                f'<path d="M{number(sx - 1.5 * s)} {number(y0 - tall * .8 * s)}l{number(-wide * .55 * s)} {number(tall * .62 * s)}" stroke="#9BDB7A" stroke-opacity=".8" stroke-width="{number(2 * s)}" stroke-linecap="round"/>')
    return building.add(Part((x - .2 * s, y - .2 * s, 0), (x + .2 * s, y + .2 * s, 1.5 * s), svg))


def lamp(building, x, y, height=.9):
    sx, sy = project(x, y, height)
    return building.add(Part((x - .05, y - .05, 0), (x + .05, y + .05, height),
                             pole(x, y, 0, height, 2.2, "#3A4A60") + f'<circle cx="{number(sx)}" cy="{number(sy - 2)}" r="4.4" fill="#FFF3B8" stroke="#3A4A60" stroke-width="1.200"/><circle cx="{number(sx - 1.2)}" cy="{number(sy - 3.2)}" r="1.500" fill="#fff"/>'))


def bench(building, x, y):
    building.box(x, y, .07, x + .5, y + .16, .12, "#B97A42")
    return building.box(x, y - .03, .12, x + .5, y, .26, "#B97A42")


def parasol(building, x, y, colors=("#E5484D", "#fff"), height=.8, r=.42):
    """Eight panels around a pole, with a table below."""
    top = (x, y, height + .16)
    panels = []
    for i in range(8):
        a, b = math.pi / 4 * i, math.pi / 4 * (i + 1)
        face = [(x + r * math.cos(a), y + r * math.sin(a), height), (x + r * math.cos(b), y + r * math.sin(b), height), top]
        middle = (a + b) / 2
        panels.append((math.cos(middle) + math.sin(middle), polygon(face, tone(colors[i % 2], 1.02 - .1 * math.cos(middle) + .06 * math.sin(middle)))))
    table = project(x, y, .3)
    svg = (pole(x, y, 0, height, 2) + f'<ellipse cx="{number(table[0])}" cy="{number(table[1] + 1.5)}" rx="10" ry="5" fill="#C9B08A"/><ellipse cx="{number(table[0])}" cy="{number(table[1])}" rx="10" ry="5" fill="#FFF6E2"/>'
           + pole(x, y, .3, height, 2) + "".join(svg for _, svg in sorted(panels)))
    return building.add(Part((x - .25, y - .25, 0), (x + .25, y + .25, height + .16), svg))


def car(building, x, y, color, along="x"):
    """0.8 long, 0.42 wide."""
    length, width = (.8, .42) if along == "x" else (.42, .8)
    body = building.box(x, y, .07, x + length, y + width, .24, color)
    wheels = "".join(f'<circle cx="{cx}" cy="8.500" r="4" fill="#27313E"/><circle cx="{cx}" cy="8.500" r="1.700" fill="#C9D5DF"/>' for cx in (9, 31))
    lights = '<rect x="2" y="2.500" width="4" height="3" rx="1" fill="#FFF3B0"/><rect x="15" y="2.500" width="4" height="3" rx="1" fill="#FFF3B0"/><path d="M2 7.500h17" stroke="#27313E" stroke-opacity=".5" stroke-width="1.500"/>'
    (body.left if along == "x" else body.right)(wheels)
    (body.right if along == "x" else body.left)(lights)
    cabin = (x + .14, y + .03, x + length - .2, y + width - .03) if along == "x" else (x + .03, y + .2, x + length - .03, y + width - .14)
    top = building.box(cabin[0], cabin[1], .24, cabin[2], cabin[3], .4, "#5F9CCB", top=color, shadow=False)
    top.left(f'<rect x="2" y="1.500" width="{top.width - 4:g}" height="5" rx="1" fill="#CDEDFC"/>').right(f'<rect x="2" y="1.500" width="{top.depth - 4:g}" height="5" rx="1" fill="#CDEDFC"/>')
    return body


def person(building, x, y, shirt_color, hair="#4A2E1C", skin="#F2C79B", trousers="#2F4A73", z=0, scale=1):
    sx, sy = project(x, y, z)
    return building.add(Part((x - .06, y - .06, z), (x + .06, y + .06, z + .5),
                             f'<g transform="translate({number(sx)} {number(sy)}) scale({scale})"><path d="M-3-1v-7h6v7h-2.400v-5h-1.200v5z" fill="{trousers}"/><path d="M-4.500-8c-.8-8 1-10 4.500-10s5.300 2 4.500 10z" fill="{shirt_color}"/><circle cy="-21.500" r="4.200" fill="{skin}"/><path d="M-4.400-21.500c-.4-6.500 9.200-6.500 8.800 0-2-2-6.600-2.400-8.800 0z" fill="{hair}"/></g>'))


def pad(building, color="#D9D3C4", edge="#B7AE99", inset=.05, slabs=True, around=None):
    """The paved ground that a building stands on."""
    x0, y0, x1, y1 = around or (inset, inset, building.width - inset, building.depth - inset)
    lines = ""
    if slabs:
        w, d = (x1 - x0) * CELL, (y1 - y0) * CELL
        lines = "".join(f"M{i} 0v{d:g}" for i in range(12, int(w), 12)) + "".join(f"M0 {i}h{w:g}" for i in range(12, int(d), 12))
        lines = on_ground(x0, y0, f'<path d="{lines}" stroke="#6B5F48" stroke-opacity=".13" stroke-width="1"/>')
    thick = .05
    building.ground += (polygon([(x0, y1, 0), (x1, y1, 0), (x1, y1, -thick), (x0, y1, -thick)], tone(edge, .98))
                        + polygon([(x1, y1, 0), (x1, y0, 0), (x1, y0, -thick), (x1, y1, -thick)], tone(edge, .78))
                        + polygon([(x0, y0, 0), (x1, y0, 0), (x1, y1, 0), (x0, y1, 0)], color) + lines
                        + f'<polyline points="{points([(x0, y1, 0), (x1, y1, 0), (x1, y0, 0)])}" class="edge"/>')


def sign(svg, width, height, color="#fff", x=0, y=0):
    return (f'<rect x="{x}" y="{y + 1.5}" width="{width}" height="{height}" rx="3" fill="#12283A" fill-opacity=".3"/>'
            f'<rect x="{x}" y="{y}" width="{width}" height="{height}" rx="3" fill="{color}"/><g transform="translate({x + width / 2} {y + height / 2})">{svg}</g>')
