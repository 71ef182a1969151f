"""People who walk, run and cheer, about 32 pixels tall. They stand on the origin."""
import math

from isometric import number

SKIN, HAIR = "#F4C89C", "#5A331A"


def screen(x, y, z):
    """Pixels along the ground's axes, and up."""
    return x - y, (x + y) / 2 - z


class Figure:
    """Somebody who looks into a direction: 0 is N, up to the right on the screen; 90 is E, down to the right."""

    def __init__(self, facing, shirt="{club1}", trousers="#37598C", shoes="#F7F9FC", shorts=False, hair=HAIR, skin=SKIN):
        angle = math.radians(facing)
        self.ahead = math.sin(angle), -math.cos(angle)
        self.aside = math.cos(angle), math.sin(angle)
        self.shirt, self.trousers, self.shoes, self.shorts, self.hair, self.skin = shirt, trousers, shoes, shorts, hair, skin

    def at(self, ahead, aside, up):
        return screen(self.ahead[0] * ahead + self.aside[0] * aside, self.ahead[1] * ahead + self.aside[1] * aside, up)

    def limb(self, places, color, width):
        line = "L".join(f"{number(x)} {number(y)}" for x, y in (self.at(*place) for place in places))
        return f'<path d="M{line}" fill="none" stroke="{color}" stroke-width="{width}" stroke-linecap="round" stroke-linejoin="round"/>'

    def leg(self, side, phase, reach, up):
        swing = math.sin(phase) * reach
        lift = max(0, math.cos(phase)) * reach * .55
        hip, foot = (0, side * 1.9, 11.5 + up), (swing, side * 1.9, 1.6 + lift + up)
        knee = ((hip[0] + foot[0]) / 2 + 1.2 + lift * .5, side * 1.9, 6.6 + lift * .6 + up)
        toe = foot[0] + 1.6, foot[1], foot[2] - .2
        if self.shorts:
            half = tuple((a + b) / 2 for a, b in zip(hip, knee))
            return (self.limb([half, knee, foot], self.skin, 2.9) + self.limb([knee, foot], "#F7F9FC", 3) + self.limb([hip, half], self.trousers, 4.2)
                    + self.limb([foot, toe], "#33415A", 3))
        return self.limb([hip, knee, foot], self.trousers, 3.9) + self.limb([foot, toe], self.shoes, 3)

    def arm(self, side, phase, reach, up, raised, color):
        """Its sleeve, and its hand."""
        swing = -math.sin(phase) * reach * .85
        shoulder = (0, side * 4.5, 20.5 + up)
        if raised:
            elbow, hand = (1, side * 6.4, 24 + up), (1 + math.sin(phase) * 1.5, side * 5.6, 30 + up)
        else:
            elbow, hand = (swing * .35 - .8, side * 5.6, 16.3 + up), (swing + 1, side * 5, 13.2 + abs(swing) * .25 + up)
        x, y = self.at(*hand)
        return self.limb([shoulder, elbow, hand], color, 3.1), f'<circle cx="{number(x)}" cy="{number(y)}" r="1.700" fill="{self.skin}"/>'

    def body(self, up):
        broad = 3.6 + abs(self.at(0, 1, 0)[0]) * 1.5
        x, y = self.at(0, 0, up)
        return (f'<path d="M{number(x - broad)} {number(y - 20)}q0-3 {number(broad)}-3.200q{number(broad)} .2 {number(broad)} 3.200l-.7 9.500q{number(-broad + .7)} 1.800 {number(-2 * broad + 1.4)} 0z" fill="{self.shirt}"/>')

    def head(self, up):
        x, y = self.at(.6, 0, 27.3 + up)
        dx, dy = self.at(1, 0, 0)
        out = f'<circle cx="{number(x)}" cy="{number(y)}" r="4.900" fill="{self.skin}"/>'
        if dy < -.3:  # from behind
            return out + f'<circle cx="{number(x - dx * .6)}" cy="{number(y - .7)}" r="5.100" fill="{self.hair}"/>' + (
                f'<circle cx="{number(x + dx * 4)}" cy="{number(y + 1.2)}" r="1.300" fill="{self.skin}"/>' if abs(dx) > .5 else "")
        cap = f'<path d="M{number(x - 5.1)} {number(y + .6)}C{number(x - 5.6)} {number(y - 7)} {number(x + 5.6)} {number(y - 7)} {number(x + 5.1)} {number(y + .6)}Q{number(x + 3.5)} {number(y - 2.4)} {number(x + dx * 1.6)} {number(y - 2.2)}Q{number(x - 3.5)} {number(y - 2.4)} {number(x - 5.1)} {number(y + .6)}z" fill="{self.hair}"/>'
        if abs(dx) > 1.2:  # from the side: hair at the back of the head
            back = -1 if dx > 0 else 1
            return out + cap + f'<path d="M{number(x + back * 1)} {number(y - 4.6)}a5 5 0 0 {int(back > 0)} {number(back * .6)} 8.400q{number(back * 5.4)}-1.600 {number(back * 4)}-6z" fill="{self.hair}"/><circle cx="{number(x - back * 2.6)}" cy="{number(y + .3)}" r=".8" fill="#2B1C12"/>'
        look = dx * 1.5
        eyes = "".join(f'<circle cx="{number(x + look + side * 1.8)}" cy="{number(y + .5)}" r=".8" fill="#2B1C12"/>' for side in (-1, 1))
        return out + cap + eyes

    def draw(self, phase, reach=4.6, up=0, raised=False):
        """The whole figure, and only its shirt; `phase` is the place in the step, 0 to 2 pi."""
        up += abs(math.cos(phase)) * reach * .14
        order = sorted((-1, 1), key=lambda side: self.at(0, side, 0)[1])  # the far side first
        legs = {side: self.leg(side, phase if side < 0 else phase + math.pi, reach, up) for side in order}
        tones = ("{club2}", "{club0}") if "club" in self.shirt else (self.shirt, self.shirt)
        arms = {side: self.arm(side, phase if side < 0 else phase + math.pi, reach, up, raised, color) for side, color in zip(order, tones)}
        body, head = self.body(up), self.head(up)
        far, near = order
        shade = f'<g opacity=".82">{legs[far]}</g>'
        whole = shade + legs[near] + "".join(arms[far]) + body + head + "".join(arms[near])
        shirt = arms[far][0] + body + arms[near][0]
        return whole, shirt

    def shadow(self):
        return '<ellipse cx="3" cy=".5" rx="8" ry="3.600" fill="#12283A" fill-opacity=".25"/>'


FACINGS, STEPS = range(0, 360, 45), range(1, 21)


def walk(facing, step, **looks):
    figure = Figure(facing, **looks)
    whole, shirt = figure.draw(2 * math.pi * step / 20, reach=5.4 if looks.get("shorts") else 4.4)
    return figure.shadow() + whole, shirt
