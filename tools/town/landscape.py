"""The country around the club's grounds: woods, a village, fields and a lake. One picture of 4096 x 4096 pixels, cut
into four; the grounds lie in its middle."""
import math
import random

from details import door, hedge, pine, round_tree, windows
from isometric import CELL, DEFINITIONS, Building, mix, number, on_ground, project

SIZE, TILE = 4096, 2048
END = TILE + 1472  # below, no camera looks


def cottage(kind):
    b = Building(2, 2)
    wall = ("#FBF0D9", "#F7F9FC", "#F9DFA8", "#EAD2C4")[kind % 4]
    roof = ("#E5605A", "#C9744A", "#5C8FC9", "#B8524E")[kind % 4]
    b.ground += on_ground(0, 0, '<rect x="3" y="3" width="94" height="94" rx="4" fill="#8FD37A"/><path d="M38 62h14v38h-14z" fill="#E2D6BE"/>')
    if kind % 2:
        house = b.box(.35, .3, 0, 1.75, 1.25, .8, wall)
        house.left(windows((7, 49), 12, 14, 13, bars=1) + door(28, house.height, house.height, 13, 24, color="#3A7A5A"))
        house.right(windows((8, 28), 12, 13, 13, bars=1))
        b.hip_roof(.35, .3, 1.75, 1.25, .8, .62, roof, rows=6)
    else:
        house = b.box(.4, .3, 0, 1.5, 1.4, .85, wall)
        house.left(windows((7, 36), 14, 13, 13, bars=1) + door(22, house.height, house.height, 12, 22, color="#A9552E"))
        house.right(windows((9, 32), 14, 13, 13, bars=1))
        b.gable_roof(.4, .3, 1.5, 1.4, .85, .66, roof, wall, over=.1)
    hedge(b, 1.8, .1, 1.9, 1.9, .16)
    hedge(b, .1, 1.8, .65, 1.9, .16)
    return b


def church():
    b = Building(3, 3)
    b.ground += on_ground(0, 0, '<rect x="3" y="3" width="144" height="144" rx="6" fill="#9AD985"/>')
    hall = b.box(.9, .9, 0, 2.6, 1.9, 1.1, "#F7F3EA")
    hall.left("".join(f'<path d="M{x} 44v-18a6 6 0 0 1 12 0v18z" fill="url(#glass)"/>' for x in (12, 36, 60)))
    hall.right(door(17, hall.height, hall.height, 15, 28))
    b.hip_roof(.9, .9, 2.6, 1.9, 1.1, .8, "#5C7FA8", rows=7)
    tower = b.box(.2, 1.0, 0, .9, 1.75, 2.4, "#FBF8F1")
    tower.left('<path d="M11 36v-14a6.500 6.500 0 0 1 13 0v14z" fill="#4A5B73"/>' + door(10, tower.height, tower.height, 14, 26))
    tower.right('<path d="M12 36v-14a6.500 6.500 0 0 1 13 0v14z" fill="#4A5B73"/>')
    b.hip_roof(.2, 1.0, .9, 1.75, 2.4, 1.3, "#5C7FA8", rows=8, over=.07)
    return b


class Landscape:
    def __init__(self, cells, top):
        self.cells, self.top = cells, top
        self.flat, self.things = [], []  # (box on the picture, drawing); things by how near they stand
        self.taken = []
        self.chance = random.Random(cells)

    def spot(self, x, y):
        sx, sy = project(x, y)
        return SIZE / 2 + sx, self.top + sy

    def cell(self, px, py):
        dx, dy = (px - SIZE / 2) / CELL, (py - self.top) / CELL * 2
        return (dx + dy) / 2, (dy - dx) / 2

    def ground(self, x0, y0, x1, y1, svg):
        corners = [self.spot(x, y) for x in (x0, x1) for y in (y0, y1)]
        box = [f(c[i] for c in corners) for f in (min, max) for i in (0, 1)]
        ox, oy = self.spot(x0, y0)
        self.flat.append((box, f'<g transform="matrix(1 .5 -1 .5 {number(ox)} {number(oy)})">{svg}</g>'))

    def take(self, x0, y0, x1, y1):
        self.taken.append((x0, y0, x1, y1))

    def is_free(self, x, y, room=.5):
        n = self.cells
        if -2.6 < x < n + 2.6 and -2.6 < y < n + 2.6:
            return False
        return not any(x0 - room < x < x1 + room and y0 - room < y < y1 + room for x0, y0, x1, y1 in self.taken)

    def building(self, b, x, y):
        sx, sy = self.spot(x, y)
        half, up, down = b.size(20)
        self.things.append((x + y + (b.width + b.depth) / 2, [sx - half, sy - up, sx + half, sy + down], f'<g transform="translate({number(sx)} {number(sy)})">{b.svg("shop")}</g>'))
        self.take(x, y, x + b.width, y + b.depth)

    def plant(self, name, x, y, size):
        sx, sy = self.spot(x, y)
        self.things.append((x + y, [sx - 30, sy - 110, sx + 70, sy + 10], f'<use href="#{name}" transform="translate({number(sx)} {number(sy)}) scale({size:.2f})"/>'))

    def wood(self, px, py, rx, ry, count, pines):
        """Trees in an ellipse of the picture."""
        spots = []
        for _ in range(count * 6):
            if len(spots) == count:
                break
            angle, far = self.chance.uniform(0, 2 * math.pi), math.sqrt(self.chance.random())
            x, y = self.cell(px + math.cos(angle) * far * rx, py + math.sin(angle) * far * ry)
            if self.is_free(x, y) and all(abs(x - a) + abs(y - b) > .8 for a, b in spots):
                spots.append((x, y))
                self.plant("pine" if self.chance.random() < pines else ("tree", "tree2")[self.chance.random() < .3], x, y, self.chance.uniform(.95, 1.35))

    def road(self, x0, y0, x1, y1):
        """Straight, two cells wide."""
        w, d = (x1 - x0) * CELL, (y1 - y0) * CELL
        line = f"M0 {d / 2:g}h{w:g}" if w > d else f"M{w / 2:g} 0v{d:g}"
        self.ground(x0, y0, x1, y1, f'<rect width="{w:g}" height="{d:g}" fill="#B9C79A"/>' + (f'<rect y="6" width="{w:g}" height="{d - 12:g}" fill="#8793A0"/>' if w > d else f'<rect x="6" width="{w - 12:g}" height="{d:g}" fill="#8793A0"/>')
                    + f'<path d="{line}" stroke="#fff" stroke-opacity=".85" stroke-width="3" stroke-dasharray="22 20"/>')
        self.take(x0, y0, x1, y1)

    def field(self, x0, y0, x1, y1, color, stripe, along=True):
        w, d = (x1 - x0) * CELL, (y1 - y0) * CELL
        lines = "".join(f"M{i} 0v{d:g}" for i in range(8, int(w), 16)) if along else "".join(f"M0 {i}h{w:g}" for i in range(8, int(d), 16))
        self.ground(x0, y0, x1, y1, f'<rect width="{w:g}" height="{d:g}" rx="16" fill="{mix(color, "#5C7A3A", .35)}"/><rect x="5" y="5" width="{w - 10:g}" height="{d - 10:g}" rx="12" fill="{color}"/><path d="{lines}" stroke="{stripe}" stroke-width="6" stroke-dasharray="400 0"/>')
        self.take(x0, y0, x1, y1)

    def lake(self, px, py, rx, ry):
        steps = 14
        edge = []
        for i in range(steps):
            angle, r = 2 * math.pi * i / steps, self.chance.uniform(.86, 1.1)
            edge.append((px + math.cos(angle) * rx * r, py + math.sin(angle) * ry * r))

        def path(grow, dy=0):
            spots = [(px + (x - px) * grow, py + (y - py) * grow + dy) for x, y in edge]
            middles = [((a[0] + b[0]) / 2, (a[1] + b[1]) / 2) for a, b in zip(spots, spots[1:] + spots[:1])]
            return f"M{middles[-1][0]:.0f} {middles[-1][1]:.0f}" + "".join(f"Q{s[0]:.0f} {s[1]:.0f} {m[0]:.0f} {m[1]:.0f}" for s, m in zip(spots, middles)) + "z"

        waves = "".join(f"M{px + self.chance.uniform(-.65, .55) * rx:.0f} {py + self.chance.uniform(-.6, .6) * ry:.0f}q11-7 22 0t22 0" for _ in range(26))
        self.flat.append(([px - rx * 1.2, py - ry * 1.2, px + rx * 1.2, py + ry * 1.2],
                          f'<path d="{path(1.1)}" fill="#A7DA84"/><path d="{path(1.06)}" fill="#F4E2B0"/><path d="{path(1)}" fill="#3F9BD4"/><path d="{path(.975, 5)}" fill="#56B5E8"/><path d="{path(.8, 4)}" fill="#6CC6F2"/>'
                          f'<path d="{waves}" fill="none" stroke="#fff" stroke-opacity=".75" stroke-width="3" stroke-linecap="round"/>'))
        # its ellipse, as many small places
        for i in range(-10, 11):
            for j in range(-10, 11):
                if i * i + j * j <= 121:
                    x, y = self.cell(px + i * rx * .112, py + j * ry * .112)
                    self.take(x - .7, y - .7, x + .7, y + .7)
        for dx, dy, sail in ((-.35, -.2, "#E5484D"), (.3, .25, "#fff"), (.05, -.45, "#FFC93C")):
            x, y = px + dx * rx, py + dy * ry
            self.things.append((1e9, [x - 30, y - 70, x + 30, y + 12], f'<g transform="translate({x:.0f} {y:.0f})"><ellipse cx="4" cy="5" rx="24" ry="6" fill="#1E6FA6" fill-opacity=".4"/><path d="M-22-4h44q-4 11-13 11h-20q-8 0-11-11z" fill="#F7F9FC"/><path d="M-22-4h44l-1.500 3.500h-41.500z" fill="#B97A42"/><path d="M0-6v-52" stroke="#7A4A2A" stroke-width="2.500"/><path d="M3-56q20 20 18 46H3z" fill="{sail}"/><path d="M-3-48q-14 18-14 38h14z" fill="#fff"/></g>'))

    def grounds(self):
        """The club's own meadow, with a lane around it."""
        n = self.cells
        w = n * CELL
        lane = (n + 4.4) * CELL
        self.ground(-2.2, -2.2, n + 2.2, n + 2.2, f'<rect width="{lane}" height="{lane}" rx="90" fill="#B6DE8E"/><rect x="10" y="10" width="{lane - 20}" height="{lane - 20}" rx="82" fill="#E4D8B8"/><rect x="14" y="14" width="{lane - 28}" height="{lane - 28}" rx="80" fill="#EFE6CD"/>'
                    f'<rect x="62" y="62" width="{lane - 124}" height="{lane - 124}" rx="40" fill="#CDBF98"/><rect x="66" y="66" width="{lane - 132}" height="{lane - 132}" rx="36" fill="#93D47B"/>')
        self.ground(0, 0, n, n, f'<rect width="{w}" height="{w}" fill="#7FC96B"/><rect width="{w}" height="{w}" fill="url(#cells)"/><rect width="{w}" height="{w}" fill="url(#meadow)"/>')
        for _ in range(n * 5):
            x, y = self.chance.uniform(.3, n - .3), self.chance.uniform(.3, n - .3)
            sx, sy = self.spot(x, y)
            self.flat.append(([sx - 8, sy - 8, sx + 8, sy + 4], f'<use href="#{self.chance.choice(("tuft", "tuft", "tuft", "flowers"))}" x="{sx:.0f}" y="{sy:.0f}"/>'))

    def tile(self, index):
        """One of the four pictures."""
        x0, y0 = index % 2 * TILE, index // 2 * TILE
        height = min(TILE, END - y0)

        def seen(box):
            return box[2] > x0 and box[0] < x0 + TILE and box[3] > y0 and box[1] < y0 + height

        body = "".join(svg for box, svg in self.flat if seen(box))
        body += "".join(svg for _, box, svg in sorted(self.things, key=lambda thing: thing[0]) if seen(box))
        return (f'<svg xmlns="http://www.w3.org/2000/svg" width="{TILE}" height="{height}" viewBox="{x0} {y0} {TILE} {height}" font-family="Lato">\n'
                f'  <title>Around the club, part {index + 1} of 4</title>\n  <!-- Written by tools/draw-town -->\n{DEFINITIONS}{plants()}'
                f'  <rect x="-9" y="-9" width="{SIZE + 18}" height="{SIZE + 18}" fill="#86CC70"/><rect x="-9" y="-9" width="{SIZE + 18}" height="{SIZE + 18}" fill="url(#hills)"/>\n{body}</svg>\n')


def plants():
    def symbol(name, draw, *arguments):
        b = Building(0, 0)
        draw(b, 0, 0, *arguments)
        return f'<g id="{name}"><ellipse cx="20" cy="-1" rx="34" ry="11" fill="#12283A" fill-opacity=".2"/>{b.parts[0].svg}</g>'

    warm = symbol("tree2", round_tree).replace("url(#leaves)", "url(#bright)")
    return ('  <defs>\n    <radialGradient id="bright" cx=".35" cy=".25" r=".85"><stop offset="0" stop-color="#DDF58A"/><stop offset=".45" stop-color="#8CCB3F"/><stop offset="1" stop-color="#4A8F2E"/></radialGradient>\n'
            '    <radialGradient id="darker"><stop offset="0" stop-color="#4FA545" stop-opacity=".45"/><stop offset="1" stop-color="#4FA545" stop-opacity="0"/></radialGradient>\n'
            '    <radialGradient id="lighter"><stop offset="0" stop-color="#D9F79A" stop-opacity=".5"/><stop offset="1" stop-color="#D9F79A" stop-opacity="0"/></radialGradient>\n'
            '    <pattern id="cells" width="100" height="100" patternUnits="userSpaceOnUse"><path d="M0 0h50v100h50V50H0z" fill="#fff" fill-opacity=".075"/></pattern>\n'
            '    <pattern id="meadow" width="600" height="600" patternUnits="userSpaceOnUse"><circle cx="150" cy="180" r="150" fill="url(#darker)" opacity=".6"/><circle cx="450" cy="430" r="150" fill="url(#lighter)" opacity=".6"/></pattern>\n'
            '    <pattern id="hills" width="1300" height="900" patternUnits="userSpaceOnUse"><ellipse cx="340" cy="240" rx="340" ry="200" fill="url(#darker)"/><ellipse cx="950" cy="660" rx="340" ry="200" fill="url(#lighter)"/><ellipse cx="930" cy="200" rx="240" ry="120" fill="url(#lighter)"/></pattern>\n'
            f'    {symbol("tree", round_tree)}\n    {warm}\n    {symbol("pine", pine)}\n'
            '    <path id="tuft" d="M-5 0q1-5-2-8M-1 0q0-6 0-9M3 0q-1-5 2-7" fill="none" stroke="#4FA03F" stroke-opacity=".7" stroke-width="1.700" stroke-linecap="round"/>\n'
            '    <g id="flowers"><path d="M-4 0v-5M3 1v-5M0-2v-5" stroke="#4FA03F" stroke-width="1.300"/><circle cx="-4" cy="-6" r="2" fill="#fff"/><circle cx="3" cy="-5" r="2" fill="#FFE26A"/><circle cy="-8" r="2" fill="#FFB3C4"/></g>\n  </defs>\n')


def landscape(cells):
    """Around grounds of 30 x 30 cells, or of 40 x 40."""
    land = Landscape(cells, 1303 if cells == 30 else 1050)
    n = cells
    land.grounds()
    # the country roads, one to each side
    land.road(n / 2 - 1, -60, n / 2 + 1, -2.1)
    land.road(n + 2.1, n / 2 - 1, n + 70, n / 2 + 1)
    land.road(n / 2 - 1, n + 2.1, n / 2 + 1, n + 70)
    land.road(-60, n / 2 - 1, -2.1, n / 2 + 1)
    if n == 30:
        land.lake(560, 3330, 430, 205)
        # fields to the right, below
        land.field(n + 4, n / 2 + 3, n + 10, n / 2 + 10, "#F2D25C", "#DDB53A")
        land.field(n + 4, n / 2 + 11, n + 10, n / 2 + 17, "#B9DC6B", "#9CC84C", along=False)
        land.field(n + 11, n / 2 + 3, n + 18, n / 2 + 9, "#D9A066", "#BF8448", along=False)
        land.field(n + 11, n / 2 + 10, n + 18, n / 2 + 17, "#F6E27A", "#E3C443")
        land.field(n + 4, n / 2 + 18, n + 17, n / 2 + 23, "#C6E57C", "#A9CF55")
        # the village above, on both sides of the road
        kind = 0
        for y in (-5.6, -8.6, -11.6, -14.6):
            for x in (n / 2 - 4.2, n / 2 + 2, n / 2 + 5, n / 2 + 8, n / 2 + 11):
                kind += 1
                if kind not in (8, 9):
                    land.building(cottage(kind), x, y)
        land.building(church(), n / 2 + 4.6, -18.6)
    else:
        land.lake(420, 3560, 330, 160)
        land.field(n + 4, n / 2 + 3, n + 9, n / 2 + 10, "#F2D25C", "#DDB53A")
        land.field(n + 4, n / 2 + 11, n + 9, n / 2 + 19, "#B9DC6B", "#9CC84C", along=False)
        for kind, (x, y) in enumerate(((x, y) for y in (-5.6, -8.6) for x in (n / 2 - 4.2, n / 2 + 2, n / 2 + 5, n / 2 + 8))):
            land.building(cottage(kind), x, y)
    for i in range(0, 60, 3):  # along the roads
        for x, y in ((n / 2 - 2, -4 - i), (n + 4 + i, n / 2 - 2), (n / 2 + 2, n + 4 + i), (-4 - i, n / 2 + 2)):
            if land.is_free(x, y, .2):
                land.plant("tree", x, y, 1)
    land.wood(500, 700, 640, 560, 420, .72)
    land.wood(1350, 330, 430, 280, 150, .6)
    land.wood(3500, 560, 560, 420, 240, .3)
    land.wood(300, 2050, 260, 300, 70, .5)
    land.wood(1350, 3650, 540, 330, 200, .35)
    land.wood(2700, 3750, 640, 280, 220, .35)
    land.wood(3850, 3300, 280, 500, 120, .5)
    land.wood(3900, 1700, 200, 300, 30, .2)
    land.wood(2048, 2048, 2300, 2300, 90, .3)
    return land


def ground():
    """The grass of a new piece of ground; its upper middle lies at the piece's rear corner."""
    return ('<svg xmlns="http://www.w3.org/2000/svg" width="400" height="200">\n  <title>Ground</title>\n  <!-- Written by tools/draw-town -->\n'
            '  <defs><pattern id="cells" width="100" height="100" patternUnits="userSpaceOnUse" patternTransform="matrix(1 .5 -1 .5 200 0)">'
            '<path d="M0 0h100v100H0z" fill="#7FC96B"/><path d="M0 0h50v100h50V50H0z" fill="#8DD478"/><path d="M0 0h100M0 50h100M0 0v100M50 0v100" stroke="#B5EA94" stroke-width="2"/>'
            '<path d="M20 26l4-4M70 30l5-3M28 76l4-4M78 72l4-5" stroke="#5FAE4B" stroke-width="2.500" stroke-linecap="round"/></pattern></defs>\n'
            '  <rect width="400" height="200" fill="url(#cells)"/>\n</svg>\n')
