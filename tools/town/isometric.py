"""Draws small buildings of shaded parts, seen as the game sees its ground: 2 : 1, light from the upper left.

A place is (x, y, z) in cells: x runs down to the right of the screen, y down to the left, z up. A picture's origin is
the rear corner of its footprint, where the game puts the picture's middle."""
import math

CELL = 50
# What takes the club's colour, in the light and in the shade. In the picture below the colour layer it is grey.
CLUB = "club"
CLUB_TONES = {
    "layer": ("#1FCB1F", "#00B200", "#008C00"),  # the hue that the game turns into the club's
    "base": ("#AEB9C4", "#97A3B0", "#7A8795"),
    "shop": ("#5DB4F5", "#2F86D6", "#1F64AC"),
}


def number(value):
    short = f"{value:.2f}".rstrip("0").rstrip(".")
    return "0" if short == "-0" else short


def project(x, y, z=0):
    return (x - y) * CELL, (x + y) * CELL / 2 - z * CELL


def points(places):
    return " ".join(f"{number(x)},{number(y)}" for x, y in (project(*place) for place in places))


def rgb(color):
    if len(color) == 4:
        color = "#" + "".join(2 * digit for digit in color[1:])
    return tuple(int(color[i:i + 2], 16) for i in (1, 3, 5))


def mix(color, other, share):
    return "#" + "".join(f"{round(a + (b - a) * share):02X}" for a, b in zip(rgb(color), rgb(other)))


def tone(color, light):
    """A colour in more or less light; 1 leaves it as it is."""
    if CLUB in color:
        return "{club0}" if light > 1.02 else "{club1}" if light > .9 else "{club2}"
    if light >= 1:
        return mix(color, "#FFFFFF", min(1, (light - 1) * 2))
    return mix(color, "#1C2358", min(1, (1 - light) * .95))


def normal(face):
    (ax, ay, az), (bx, by, bz), (cx, cy, cz) = face[:3]
    u, v = (bx - ax, by - ay, bz - az), (cx - ax, cy - ay, cz - az)
    n = (u[1] * v[2] - u[2] * v[1], u[2] * v[0] - u[0] * v[2], u[0] * v[1] - u[1] * v[0])
    length = math.hypot(*n) or 1
    return tuple(c / length for c in n)


def light_on(face):
    x, y, z = normal(face)
    if Mirror.on:
        x, y = y, x
    return .8 - .2 * x + .12 * y + .26 * z


class Mirror:
    """Within `with Mirror():` things are drawn whose picture is going to be mirrored, in the light that is right then."""
    on = False

    def __enter__(self):
        Mirror.on = True

    def __exit__(self, *_):
        Mirror.on = False


def is_seen(face):
    """Whether a face, its places clockwise as seen from outside, looks towards us."""
    return sum(normal(face)) > 1e-6


class Part:
    """Something within a box. What hides what follows from the boxes."""

    def __init__(self, low, high, svg="", club=False, shadow=True, moves=False):
        self.low, self.high, self.svg, self.club, self.shadow = low, high, svg, club, shadow
        self.moves = moves  # is drawn by an animation, and here only where nothing moves

    def add(self, svg):
        self.svg += svg
        return self

    def screen_box(self):
        corners = [project(x, y, z) for x in (self.low[0], self.high[0]) for y in (self.low[1], self.high[1])
                   for z in (self.low[2], self.high[2])]
        return (min(x for x, _ in corners), min(y for _, y in corners), max(x for x, _ in corners), max(y for _, y in corners))

    def overlaps(self, other):
        a, b = self.screen_box(), other.screen_box()
        return a[0] < b[2] - .01 and b[0] < a[2] - .01 and a[1] < b[3] - .01 and b[1] < a[3] - .01

    def hides(self, other):
        """Whether it stands before the other: 1 yes, -1 the other way round, 0 neither."""
        result = 0
        for axis in range(3):
            if self.low[axis] >= other.high[axis] - 1e-6:
                result += 1
                break
        for axis in range(3):
            if other.low[axis] >= self.high[axis] - 1e-6:
                result -= 1
                break
        return result


class Box(Part):
    """A box whose walls take drawings, in pixels from the wall's upper left corner as we see it."""

    def __init__(self, x0, y0, z0, x1, y1, z1, color, top=None, **options):
        super().__init__((x0, y0, z0), (x1, y1, z1), **options)
        self.color, self.roof = color, top or color
        self.mirrored = Mirror.on
        self.drawn = {"left": "", "right": "", "top": ""}
        self.width, self.depth, self.height = (x1 - x0) * CELL, (y1 - y0) * CELL, (z1 - z0) * CELL

    def left(self, svg):
        self.drawn["left"] += svg
        return self

    def right(self, svg):
        self.drawn["right"] += svg
        return self

    def top(self, svg):
        self.drawn["top"] += svg
        return self

    @property
    def body(self):
        (x0, y0, z0), (x1, y1, z1) = self.low, self.high
        top = [(x0, y0, z1), (x1, y0, z1), (x1, y1, z1), (x0, y1, z1)]
        left = [(x0, y1, z1), (x1, y1, z1), (x1, y1, z0), (x0, y1, z0)]
        right = [(x1, y1, z1), (x1, y0, z1), (x1, y0, z0), (x1, y1, z0)]
        lit, dim = ("dim", "lit") if self.mirrored else ("lit", "dim")
        out = polygon(top, tone(self.roof, 1.06)) + on_ground(x0, y0, self.drawn["top"], z1)
        if z1 > z0:
            out += polygon(left, tone(self.color, 1)) + on_left(x0, y1, z1, self.drawn["left"])
            out += polygon(left, f"url(#{lit})")
            out += polygon(right, tone(self.color, 1)) + on_right(x1, y1, z1, self.drawn["right"])
            out += polygon(right, f"url(#{dim})")
            out += (f'<polyline points="{points([(x0, y1, z1), (x1, y1, z1), (x1, y0, z1)])}" class="edge"/>')
        return out


def polygon(places, fill, more=""):
    return f'<polygon points="{points(places)}" fill="{fill}"{more}/>'


def placed(svg, matrix, x, y, z):
    if not svg:
        return ""
    sx, sy = project(x, y, z)
    return f'<g transform="matrix({matrix} {number(sx)} {number(sy)})">{svg}</g>'


def on_left(x, y, z, svg):
    return placed(svg, "1 .5 0 1", x, y, z)


def on_right(x, y, z, svg):
    return placed(svg, "1 -.5 0 1", x, y, z)


def on_ground(x, y, svg, z=0):
    return placed(svg, "1 .5 -1 .5", x, y, z)


SOFT_EDGE = 8  # how far a shadow reaches beyond its outline


class Building:
    """A picture in the making."""

    masks = 0  # drawn so far: they need names of their own

    def __init__(self, width, depth):
        self.width, self.depth = width, depth
        self.mirrored = Mirror.on
        self.parts = []
        self.cast = .34  # how long its shadows are
        self.moving = []  # what is animated: (x, y, reach, drawing for a time from 0 to 1, whether in the club's colour)
        self.ground = ""  # flat on the ground, below all shadows

    def add(self, part):
        self.parts.append(part)
        return part

    def box(self, x0, y0, z0, x1, y1, z1, color, **options):
        return self.add(Box(x0, y0, z0, x1, y1, z1, color, **options))

    def faces(self, low, high, faces, color, details=None, **options):
        """Flat faces, each clockwise as seen from outside; `details` draws more onto one that is seen."""
        svg = ""
        for face in faces:
            if is_seen(face):
                svg += polygon(face, tone(color, light_on(face)), ' class="face"')
                if details:
                    svg += details(face)
        return self.add(Part(low, high, svg, **options))

    def hip_roof(self, x0, y0, x1, y1, z, height, color, over=.12, rows=6, eaves=.1):
        """A roof that falls to all four sides, with rows of tiles."""
        x0, y0, x1, y1 = x0 - over, y0 - over, x1 + over, y1 + over
        run = min(x1 - x0, y1 - y0) / 2
        a, b = ((x0 + run, (y0 + y1) / 2), (x1 - run, (y0 + y1) / 2)) if x1 - x0 > y1 - y0 else (
            ((x0 + x1) / 2, y0 + run), ((x0 + x1) / 2, y1 - run))
        top, low = z + eaves + height, z + eaves
        ra, rb = (*a, top), (*b, top)
        c00, c10, c11, c01 = (x0, y0, low), (x1, y0, low), (x1, y1, low), (x0, y1, low)
        if x1 - x0 > y1 - y0:
            slopes = [[c11, c01, ra, rb], [c10, c11, rb], [c00, c10, rb, ra], [c01, c00, ra]]
        else:
            slopes = [[c11, c01, rb], [c10, c11, rb, ra], [c00, c10, ra], [c01, c00, ra, rb]]
        self.box(x0, y0, z, x1, y1, low, mix(color, "#FFFFFF", .25) if CLUB not in color else color, club=CLUB in color)
        return self.faces((x0, y0, low), (x1, y1, top), slopes, color, lambda face: tiles(face, rows), club=CLUB in color)

    def gable_roof(self, x0, y0, x1, y1, z, height, color, wall, over=.08):
        """A roof whose ridge runs towards us, to the left; its gable shows there."""
        x0, y0, x1 = x0 - over, y0 - over, x1 + over
        middle, top, front = (x0 + x1) / 2, z + height, y1 + over
        gable = polygon([(x1 - over, y1, z), (x0 + over, y1, z), (middle, y1, top - .06)], tone(wall, 1))
        slopes = [[(x1, y0, z), (x1, front, z), (middle, front, top), (middle, y0, top)],
                  [(x0, front, z), (x0, y0, z), (middle, y0, top), (middle, front, top)]]
        part = self.faces((x0, y0, z), (x1, front, top), slopes, color, lambda face: tiles(face, 4), shadow=False)
        rim = "".join(f'<polyline points="{points([(x, front, z), (middle, front, top)])}" stroke="{tone(color, shade)}" stroke-width="3.4" stroke-linecap="round"/>'
                      for x, shade in ((x0, 1.12), (x1, .82)))
        part.svg = gable + part.svg + rim
        return part

    def svg(self, kind="base", club_only=False):
        """The whole picture, or only what takes the club's colour."""
        ordered = self.ordered(moving=kind == "shop")
        if not club_only:
            body = self.ground + self.shadows() + "".join(text(part) for part in ordered)
        else:
            body = ""
            for i, part in enumerate(ordered):
                if part.club:
                    body += text(part)
                    continue
                if any(other.club and part.overlaps(other) for other in ordered[:i]):
                    Building.masks += 1
                    name = f"behind{Building.masks}"
                    body = (f'<mask id="{name}" maskUnits="userSpaceOnUse" x="-2000" y="-2000" width="4000" height="4000">'
                            f'<rect x="-2000" y="-2000" width="4000" height="4000" fill="#fff"/><g filter="url(#black)">{text(part)}</g></mask>'
                            f'<g mask="url(#{name})">{body}</g>') if body else ""
        for i, color in enumerate(CLUB_TONES[kind]):
            body = body.replace("{club%d}" % i, color)
        return f'<g transform="scale(-1 1)">{body}</g>' if self.mirrored else body

    def size(self, room=60):
        """How far the picture reaches from its origin: to the sides, up and down."""
        left, top, right, low = self.box_on_screen()
        shadow = max((abs(x) for cast in self.casts() for x, y in cast), default=0) + SOFT_EDGE
        return max(max(-left, right) + room, shadow), -top + room, low + room

    def box_on_screen(self):
        boxes = [part.screen_box() for part in self.parts] + [Part((0, 0, 0), (self.width, self.depth, 0)).screen_box()]
        return min(b[0] for b in boxes), min(b[1] for b in boxes), max(b[2] for b in boxes), max(b[3] for b in boxes)

    def has_club_colors(self):
        return any(part.club and not part.moves for part in self.parts)

    def ordered(self, moving=True):
        """From the rear to the front."""
        parts = [part for part in self.parts if moving or not part.moves]
        behind = {id(part): [] for part in parts}
        for i, part in enumerate(parts):
            for other in parts[:i]:
                if not part.overlaps(other):
                    continue
                order = part.hides(other)
                if order >= 0:
                    behind[id(part)].append(other)
                else:
                    behind[id(other)].append(part)
        result, seen = [], set()

        def visit(part):
            if id(part) in seen:
                return
            seen.add(id(part))
            for other in behind[id(part)]:
                visit(other)
            result.append(part)

        for part in parts:
            visit(part)
        return result

    def casts(self):
        """The outlines of the shadows, which fall to the right."""
        cast_x = -self.cast if self.mirrored else self.cast
        for part in self.parts:
            if part.shadow and part.high[2] >= .12:
                (x0, y0, z0), (x1, y1, z1) = part.low, part.high
                places = [(x, y, z) for x in (x0, x1) for y in (y0, y1) for z in (z0, z1)]
                yield hull([project(x + z * cast_x, y - z * cast_x) for x, y, z in places])

    def shadows(self):
        """Soft on the ground."""
        out = "".join(f'<polygon points="{" ".join(f"{number(x)},{number(y)}" for x, y in cast)}"/>' for cast in self.casts())
        return f'<g fill="#12283A" opacity=".26" filter="url(#soft)">{out}</g>' if out else ""


def text(part):
    return part.body + part.svg if isinstance(part, Box) else part.svg


def hull(spots):
    spots = sorted(set(spots))

    def half(spots):
        line = []
        for p in spots:
            while len(line) > 1 and (line[-1][0] - line[-2][0]) * (p[1] - line[-2][1]) <= (line[-1][1] - line[-2][1]) * (p[0] - line[-2][0]):
                line.pop()
            line.append(p)
        return line[:-1]

    return half(spots) + half(spots[::-1])


def between(a, b, share):
    return tuple(p + (q - p) * share for p, q in zip(a, b))


def tiles(face, rows):
    """Lines along a slope whose first two places are its foot."""
    left, right = face[0], face[1]
    top_right, top_left = face[2], face[-1]
    x, y, _ = normal(face)
    if x < -.1 or y < -.1:
        return ""  # a slope that falls away from us is too narrow
    out = ""
    for row in range(1, rows):
        share = row / rows
        a, b = project(*between(left, top_left, share)), project(*between(right, top_right, share))
        out += f"M{number(a[0])} {number(a[1])}L{number(b[0])} {number(b[1])}"
    return f'<path d="{out}" class="tiles"/>'


DEFINITIONS = """  <defs>
    <linearGradient id="lit" x2="0" y2="1"><stop offset="0" stop-color="#fff" stop-opacity=".16"/><stop offset=".45" stop-color="#fff" stop-opacity="0"/><stop offset="1" stop-color="#3B2A5A" stop-opacity=".17"/></linearGradient>
    <linearGradient id="dim" x2="0" y2="1"><stop offset="0" stop-color="#1C2358" stop-opacity=".2"/><stop offset="1" stop-color="#1C2358" stop-opacity=".34"/></linearGradient>
    <linearGradient id="glass" x2=".3" y2="1"><stop offset="0" stop-color="#BFE9FF"/><stop offset=".5" stop-color="#62B7EE"/><stop offset="1" stop-color="#2F7FC4"/></linearGradient>
    <linearGradient id="gold" x2=".6" y2="1"><stop offset="0" stop-color="#FFF3A6"/><stop offset=".45" stop-color="#FFCE33"/><stop offset="1" stop-color="#E08A05"/></linearGradient>
    <linearGradient id="steel" x2="1"><stop offset="0" stop-color="#F2F7FB"/><stop offset=".5" stop-color="#B9C8D6"/><stop offset="1" stop-color="#7D92A8"/></linearGradient>
    <radialGradient id="leaves" cx=".35" cy=".25" r=".85"><stop offset="0" stop-color="#B5EA6E"/><stop offset=".45" stop-color="#5DB845"/><stop offset="1" stop-color="#237A3A"/></radialGradient>
    <radialGradient id="leather" cx=".36" cy=".3" r=".8"><stop offset="0" stop-color="#fff"/><stop offset=".6" stop-color="#EAF1F6"/><stop offset="1" stop-color="#A9BBCB"/></radialGradient>
    <radialGradient id="water" cx=".4" cy=".35" r=".8"><stop offset="0" stop-color="#C9F4FF"/><stop offset="1" stop-color="#3BA6E0"/></radialGradient>
    <radialGradient id="shine"><stop offset="0" stop-color="#FFFBE0" stop-opacity=".95"/><stop offset=".35" stop-color="#FFF3B0" stop-opacity=".45"/><stop offset="1" stop-color="#FFF3B0" stop-opacity="0"/></radialGradient>
    <filter id="soft" x="-20%" y="-20%" width="140%" height="140%"><feGaussianBlur stdDeviation="2.2"/></filter>
    <filter id="black"><feColorMatrix values="0 0 0 0 0  0 0 0 0 0  0 0 0 0 0  0 0 0 1 0"/></filter>
  </defs>
  <style>.edge{fill:none;stroke:#fff;stroke-opacity:.55;stroke-width:1.1;stroke-linejoin:round}.face{stroke:#fff;stroke-opacity:.28;stroke-width:.8;stroke-linejoin:round}.tiles{fill:none;stroke:#1C2358;stroke-opacity:.16;stroke-width:1.3}</style>
"""


STEPS = 24  # of an animation, which takes 0.8 seconds


def pictures_of(name, building, turn=0):
    """Its picture, the layer that takes the club's colour, and the steps of what moves."""
    size = building.size()
    yield f"{name}_Pending_{turn}.png", size, building.svg()
    if building.has_club_colors():
        for state in ("Pending", "Building"):  # a building site looks finished while it is carried
            yield f"{name}_{state}_{turn}_color.png", size, building.svg("layer", club_only=True)
    for number_, (x, y, reach, draw, club) in enumerate(building.moving):
        for step in range(STEPS):
            svg = f'<g transform="translate({number(x)} {number(y)})">{draw(step / STEPS)}</g>'
            for i, color in enumerate(CLUB_TONES["layer"]):
                svg = svg.replace("{club%d}" % i, color)
            yield (f"{name}_{turn}_ani{number_}_f{step + 1:02}{'_color' if club else ''}.png", (abs(x) + reach, -y + reach, y + reach), svg)


def sheet(title, pictures):
    """A document of pictures side by side: (name, (half width, height above, height below the origin), drawing)."""
    x, y, body, wide, tall = 0, 0, "", 0, 0
    for name, (half, up, down), svg in pictures:
        width, height = 2 * math.ceil(half), 2 * math.ceil(max(up, down))
        if x and x + width > 4000:
            x, y = 0, tall
        body += (f'  <svg id="{name}" x="{x}" y="{y}" width="{width}" height="{height}" viewBox="{-width // 2} {-height // 2} {width} {height}">'
                 f'{svg}</svg>\n')
        x += width
        wide, tall = max(wide, x), max(tall, y + height)
    return (f'<svg xmlns="http://www.w3.org/2000/svg" width="{wide}" height="{tall}" font-family="Lato">\n  <title>{title}</title>\n'
            f'  <!-- Written by tools/draw-town -->\n{DEFINITIONS}{body}</svg>\n')


def picture(title, width, height, buildings, back="", margin=14, foot=0):
    """Buildings, each at its (x, y) on the ground, as large as they fit into the picture above its foot."""
    whole, height = height, height - foot
    ordered = sorted(buildings, key=lambda item: item[1] + item[2] + (item[0].width + item[0].depth) / 2)
    boxes, body = [], ""
    for building, x, y in ordered:
        dx, dy = project(x, y)
        box = building.box_on_screen()
        building.cast = .1  # so that the shadows stay in the picture
        boxes.append((box[0] + dx, box[1] + dy, box[2] + dx, box[3] + dy))
        body += f'<g transform="translate({number(dx)} {number(dy)})">{building.svg("shop")}</g>'
    left, top, right, low = (f(box[i] for box in boxes) for i, f in enumerate((min, min, max, max)))
    scale = min((width - 2 * margin) / (right - left), (height - 2 * margin) / (low - top))
    x, y = (width - scale * (left + right)) / 2, (height - scale * (top + low)) / 2
    return (f'<svg xmlns="http://www.w3.org/2000/svg" width="{width}" height="{whole}" font-family="Lato">\n  <title>{title}</title>\n'
            f'  <!-- Written by tools/draw-town -->\n{DEFINITIONS}{back}  <g transform="translate({number(x)} {number(y)}) scale({scale:.4f})">{body}</g>\n</svg>\n')
