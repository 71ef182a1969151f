"""What a growing club needs besides: rooms for body and glory, and all that stands around a stadium."""
from details import ball, bricks, bush, door, flagpole, hedge, pad, person, pole, round_tree, window, windows
from isometric import Building, Part, number, on_ground, on_left, polygon, project
from shops import on_roof

CUP = ('<g stroke="#9A5E00" stroke-width="1.600" stroke-linejoin="round" fill="url(#gold)"><path d="M-9-4h18v5h-18zM-3-14h6v10h-6z"/><path d="M-13-38h26c0 14-4 24-13 25-9-1-13-11-13-25z"/>'
       '<path d="M-13-35c-10-2-10 12 1 13M13-35c10-2 10 12-1 13" fill="none" stroke-width="3"/></g><path d="M-8-34c0 8 2 13 5 16" fill="none" stroke="#fff" stroke-opacity=".85" stroke-width="2.600" stroke-linecap="round"/>')


# Rooms of the club
def gym():
    b = Building(3, 3)
    pad(b, "#D5DADF", "#A3AEB9")
    hall = b.box(.35, .35, 0, 2.65, 1.9, 1.2, "#EEF3F8", top="#C9D5DF")
    hall.left('<rect x="5" y="8" width="105" height="40" fill="url(#glass)"/>' + "".join(f'<path d="M{x} 8v40" stroke="#fff" stroke-width="2"/>' for x in range(5, 112, 15))
              + '<path d="M12 48l14-40h12L24 48zM70 48l14-40h6L76 48z" fill="#fff" fill-opacity=".3"/><path d="M0 52h115v8H0z" fill="#F2870A"/>')
    for x, shirt, hair in ((25, "#E5484D", "#5A331A"), (58, "#FFC93C", "#2B1B17"), (90, "#5DB845", "#C98B3A")):  # at work behind the glass
        hall.left(f'<circle cx="{x}" cy="26" r="4" fill="#F2C79B"/><path d="M{x - 4} 25c0-6 8-6 8 0z" fill="{hair}"/><path d="M{x - 5} 46v-12q5-6 10 0v12z" fill="{shirt}"/><path d="M{x - 13} 20h26" stroke="#27313E" stroke-width="2.200"/><path d="M{x - 13} 15v10M{x + 13} 15v10" stroke="#27313E" stroke-width="4" stroke-linecap="round"/>')
    hall.right(door(12, hall.height, hall.height, 18, 32, glass=True) + window(42, 14, 26, 24) + '<path d="M0 52h78v8H0z" fill="#F2870A"/>')
    b.box(.29, .29, 1.2, 2.71, 1.96, 1.3, "#F2870A", top="#E9EFF4", shadow=False)
    bar = ('<g transform="translate(0 -17) rotate(-14)"><path d="M-34 0h68" stroke="#7D92A8" stroke-width="5" stroke-linecap="round"/><path d="M-30-2h60" stroke="#F2F7FB" stroke-width="1.600"/>'
           + "".join(f'<rect x="{x - w / 2}" y="{-h / 2}" width="{w}" height="{h}" rx="3" fill="{c}" stroke="#1C2B3A" stroke-opacity=".4"/>' for x, w, h, c in ((-26, 7, 24, "#33415A"), (-18, 8, 34, "#E5484D"), (18, 8, 34, "#E5484D"), (26, 7, 24, "#33415A"))) + '</g>')
    on_roof(b, 1.5, 1.1, 1.3, bar, wide=26)
    b.ground += on_ground(.3, 2.1, '<rect width="118" height="36" rx="16" fill="#E07A4A"/><rect x="9" y="9" width="100" height="18" rx="9" fill="#6FBF58"/><rect x="4.500" y="4.500" width="109" height="27" rx="13" fill="none" stroke="#fff" stroke-width="1.300"/>')
    person(b, .75, 2.66, "#3A8FD9", "#5A331A", scale=.9)
    person(b, 1.75, 2.2, "#F7F9FC", "#2B1B17", "#A9693F", scale=.9)
    bush(b, 2.8, 2.2, .14)
    return b


def museum():
    b = Building(3, 3)
    pad(b, "#E4DCCB", "#B5A88E")
    for i in range(3):
        b.box(.3 + .06 * i, .3, .07 * i, 2.7 - .06 * i, 2.5 - .13 * i, .07 * (i + 1), "#D9DEE4", top="#F2F5F7", shadow=i == 0)
    hall = b.box(.5, .45, .21, 2.5, 1.75, 1.35, "#F4ECDA", top="#E0D3B8")
    hall.left(door(40, hall.height, hall.height, 20, 40, "#8A5A34") + '<path d="M0 0h100v5H0z" fill="#CDBF9F"/>')
    hall.right(windows((9, 37), 12, 16, 28, bars=1) + '<path d="M0 0h65v5H0z" fill="#CDBF9F"/>')
    for x in (.6, 1.02, 1.44, 1.92, 2.36):
        sx, sy = project(x, 2.0, .21)
        column = (f'<rect x="{number(sx - 5)}" y="{number(sy - 57)}" width="10" height="57" fill="#FFFDF6"/><rect x="{number(sx + 1.5)}" y="{number(sy - 57)}" width="3.500" height="57" fill="#C9BFA8"/><path d="M{number(sx - 2)} {number(sy - 55)}v53" stroke="#D9CFB8" stroke-width="1"/>'
                  f'<rect x="{number(sx - 7)}" y="{number(sy - 4)}" width="14" height="5" rx="1.500" fill="#E8DFCB"/><rect x="{number(sx - 7)}" y="{number(sy - 60)}" width="14" height="5" rx="1.500" fill="#FFF8E6"/>')
        b.add(Part((x - .08, 1.92, .21), (x + .08, 2.08, 1.35), column, shadow=False))
    b.box(.42, .38, 1.35, 2.58, 2.16, 1.5, "#F4ECDA", top="#E8DFCB", shadow=False)
    b.gable_roof(.42, .38, 2.58, 2.16, 1.5, .62, "#5E8FB8", "#FFF6E2", over=.06)
    x, y = project(1.5, 2.24, 1.73)
    b.add(Part((1.3, 2.23, 1.55), (1.7, 2.26, 2), f'<g transform="matrix(.62 .31 0 .62 {number(x)} {number(y + 9)})">{CUP}</g>', shadow=False))
    for x in (.45, 2.55):
        bush(b, x, 2.72, .16, "#FFD95A")
    flagpole(b, 2.82, 2.2, 0, 1.7)
    return b


def press_centre():
    b = Building(3, 3)
    pad(b, "#D9DDE2", "#A3AEB9")
    studio = b.box(.35, .35, 0, 2.1, 2.2, 1.1, "#6B5FB5", top="#8A80CC")
    studio.left('<rect x="7" y="10" width="74" height="28" rx="2" fill="url(#glass)"/><path d="M44 10v28M25 10v28M63 10v28" stroke="#fff" stroke-width="2"/><path d="M0 47h88v8H0z" fill="#4B4190"/>')
    studio.right(door(10, studio.height, studio.height, 17, 32, glass=True) + windows((40, 66), 12, 18, 20) + '<path d="M0 47h93v8H0z" fill="#4B4190"/>')
    b.box(.29, .29, 1.1, 2.16, 2.26, 1.2, "#fff", top="#E4E2F3", shadow=False)
    x, y = project(1.55, .75, 1.2)
    dish = ('<path d="M-3 0l2-17h4l2 17z" fill="#8FA3B5"/><g transform="translate(1 -26) rotate(-32)"><ellipse rx="23" ry="12" fill="#8FA3B5"/><ellipse cy="-2.500" rx="23" ry="12" fill="#F7FAFC"/><ellipse cy="-1.500" rx="18" ry="8.500" fill="#D3DEE8"/>'
            '<path d="M-15-2L0-22 15-2M0-22v18" stroke="#7D92A8" stroke-width="1.600" fill="none"/><circle cy="-23" r="3.600" fill="#E5484D"/></g>')
    b.add(Part((1.25, .45, 1.2), (1.85, 1.05, 2.1), f'<g transform="translate({number(x)} {number(y)})">{dish}</g>', shadow=False))
    microphone = ('<path d="M-4-2h8l-1.500-26h-5z" fill="#33415A"/><circle cy="-38" r="12.500" fill="#B9C8D6"/><path d="M-11-43h22M-12.500-38h25M-11-33h22M-6-49v22M0-50.500v25M6-49v22" stroke="#7D92A8" stroke-width="1.300"/><path d="M-8-43q3-5 8-5" stroke="#fff" stroke-width="2.600" fill="none" stroke-linecap="round"/><rect x="-8" y="-28" width="16" height="6" rx="2.500" fill="#E5484D"/>')
    on_roof(b, .8, 1.65, 1.2, microphone, wide=12)
    van = b.box(2.25, .5, .08, 2.72, 1.5, .55, "#fff", top="#E9EFF4")
    van.right('<path d="M0 12h50v5H0z" fill="#6B5FB5"/><rect x="3" y="2" width="10" height="8" rx="1" fill="url(#glass)"/><circle cx="10" cy="23" r="4.500" fill="#27313E"/><circle cx="40" cy="23" r="4.500" fill="#27313E"/><circle cx="10" cy="23" r="1.800" fill="#C9D5DF"/><circle cx="40" cy="23" r="1.800" fill="#C9D5DF"/>')
    van.left('<rect x="2.500" y="2" width="18" height="9" rx="1" fill="url(#glass)"/><rect x="2" y="16" width="4" height="3" fill="#FFF3B0"/><rect x="17" y="16" width="4" height="3" fill="#FFF3B0"/>')
    person(b, .9, 2.55, "#3E4E68", "#5A331A")
    person(b, 1.35, 2.5, "#E5484D", "#D9A441")
    hedge(b, 1.8, 2.55, 2.75, 2.72)
    return b


# Around the stadium
def video_wall():
    b = Building(3, 1)
    for x in (.45, 2.55):
        b.box(x - .13, .35, 0, x + .13, .65, .12, "#C9D2DA")
        b.add(Part((x - .06, .44, .12), (x + .06, .56, 1.1), pole(x, .5, .1, 1.15, 6), shadow=False))
    screen = b.box(.2, .38, 1.0, 2.8, .62, 2.35, "#27313E", top="#4E6682")
    screen.left('<rect x="5" y="5" width="120" height="57" rx="2" fill="#2E8B57"/>' + "".join(f'<rect x="{x}" y="5" width="15" height="57" fill="#fff" fill-opacity=".08"/>' for x in range(5, 120, 30))
                + '<circle cx="65" cy="62" r="20" fill="none" stroke="#fff" stroke-opacity=".6" stroke-width="2"/><rect x="21" y="15" width="88" height="27" rx="5" fill="#12283A" fill-opacity=".78"/>'
                '<text x="65" y="36.500" font-size="23" font-weight="900" fill="#FFE37A" text-anchor="middle">2 : 1</text>' + ball(22, 51, 7) + '<path d="M5 5h60L25 62H5z" fill="#fff" fill-opacity=".12"/>')
    b.box(.2, .38, 2.35, 2.8, .62, 2.5, "{club1}", club=True, shadow=False)
    return b


def stadium_gate():
    b = Building(3, 1)
    b.ground += on_ground(0, 0, '<rect x="2" y="4" width="146" height="42" rx="3" fill="#D9D3C4"/><path d="M40 4v42M75 4v42M110 4v42M2 25h146" stroke="#6B5F48" stroke-opacity=".2"/>')
    for x in (.08, 2.3):
        tower = b.box(x, .18, 0, x + .62, .82, 1.75, "#E08A5A", top="#F0B48C")
        tower.left(bricks(tower.width, tower.height) + '<path d="M9 87V62a6.500 6.500 0 0 1 13 0v25z" fill="#4A3A2C"/>' + window(9, 16, 13, 20, bars=1))
        tower.right(bricks(tower.depth, tower.height) + window(9, 16, 13, 20, bars=1))
        b.hip_roof(x, .18, x + .62, .82, 1.75, .5, "#3A8FD9", over=.08, rows=4, eaves=.06)
    arch = b.box(.7, .36, 1.12, 2.3, .64, 1.62, "{club1}", club=True, shadow=False)
    arch.left('<rect x="4" y="4" width="72" height="17" rx="3" fill="#fff"/><path d="M40 5l2.400 5 5.500.6-4 3.800 1.100 5.500-5-2.800-5 2.800 1.100-5.500-4-3.800 5.500-.6zM20 7l1.600 3.400 3.800.4-2.800 2.600.8 3.700-3.400-1.900-3.400 1.900.8-3.700-2.800-2.600 3.800-.4zM60 7l1.600 3.400 3.800.4-2.800 2.600.8 3.700-3.400-1.900-3.400 1.900.8-3.700-2.800-2.600 3.800-.4z" fill="#F2A900"/>')
    for x in (1.0, 1.5, 2.0):
        flagpole(b, x, .5, 1.62, .6, waves=False)
    return b


def camera_tower():
    b = Building(1, 1)
    b.box(.16, .16, 0, .84, .84, .08, "#C9D2DA")
    bars = ""
    for x, y in ((.24, .24), (.76, .24), (.24, .76), (.76, .76)):
        b.add(Part((x - .03, y - .03, .08), (x + .03, y + .03, 2.1), pole(x, y, .08, 2.1, 3), shadow=False))
    for z in (.1, .75, 1.4):
        for (ax, ay), (bx, by) in (((.24, .76), (.76, .76)), ((.76, .76), (.76, .24))):
            (x0, y0), (x1, y1), (x2, y2), (x3, y3) = project(ax, ay, z), project(bx, by, z + .65), project(bx, by, z), project(ax, ay, z + .65)
            bars += f"M{number(x0)} {number(y0)}L{number(x1)} {number(y1)}M{number(x2)} {number(y2)}L{number(x3)} {number(y3)}M{number(x3)} {number(y3)}L{number(x1)} {number(y1)}"
    b.add(Part((.25, .77, .1), (.77, .78, 2), f'<path d="{bars}" stroke="#8FA3B5" stroke-width="1.700"/>', shadow=False))
    b.box(.14, .14, 2.1, .86, .86, 2.18, "#F2870A", top="#D9DEE4", shadow=False)
    person(b, .36, .42, "#3E4E68", "#D9A441", z=2.18)
    x, y = project(.62, .66, 2.18)
    camera = ('<path d="M0-14l-7 14M0-14l7 14M0-14v15" stroke="#27313E" stroke-width="2" stroke-linecap="round"/><g transform="translate(-1 -19) rotate(14)"><rect x="-11" y="-7" width="20" height="12" rx="2.500" fill="#33415A"/><rect x="-20" y="-4.500" width="10" height="8" rx="1.500" fill="#1C2B3A"/><circle cx="-20" cy="-.5" r="4" fill="url(#glass)"/><rect x="-6" y="-11" width="12" height="4.500" rx="1.500" fill="#4E6682"/><circle cx="6" cy="-3.500" r="1.600" fill="#E5484D"/></g>')
    b.add(Part((.45, .5, 2.18), (.8, .8, 2.9), f'<g transform="translate({number(x)} {number(y)})">{camera}</g>', shadow=False))
    rail = [project(*place) for place in ((.14, .86, 2.55), (.86, .86, 2.55), (.86, .14, 2.55))]
    b.add(Part((.14, .86, 2.18), (.88, .88, 2.56), f'<polyline points="{" ".join(f"{number(x)},{number(y)}" for x, y in rail)}" fill="none" stroke="#FFC93C" stroke-width="2.600" stroke-linejoin="round"/>'
               + "".join(f'<path d="M{number(x)} {number(y)}v18" stroke="#FFC93C" stroke-width="2.200"/>' for x, y in rail), shadow=False))
    return b


def dugout():
    b = Building(2, 1)
    b.ground += on_ground(0, 0, '<rect x="4" y="6" width="92" height="38" rx="4" fill="#B9AE96"/>')
    b.box(.15, .22, 0, 1.85, .3, .93, "#DCE6EF", shadow=False)
    b.box(.2, .3, 0, 1.82, .56, .2, "#5B6B7A", shadow=False)
    for i in range(5):
        x = .22 + i * .33
        b.add(Part((x, .3, .2), (x + .26, .56, .62), on_left(x, .34, .62, '<path d="M0 19V4q0-4 4-4h5q4 0 4 4v15z" fill="{club1}"/>') + on_ground(x, .34, '<path d="M0 0h13v9q0 3-3 3H3q-3 0-3-3z" fill="{club0}"/>', .23), club=True, shadow=False))
    x, y = project(.42, .8)
    bottles = "".join(f'<path d="M{3 * i - 6} {1.5 * i - 8}h2.200v-1.600h-2.200zM{3 * i - 6.4} {1.5 * i - 7.6}h3v7.600h-3z" fill="{color}"/>' for i, color in enumerate(("#E5484D", "#F7F9FC", "#FFC93C", "#F7F9FC")))
    b.add(Part((.3, .72, 0), (.54, .88, .2), f'<g transform="translate({number(x)} {number(y)})">{bottles}<path d="M-8-5L6 2v6L-8 1z" fill="#5DB845"/><path d="M-8-5L6 2" stroke="#A5E58A" stroke-width="1.200"/></g>', shadow=False))
    roof = [(.1, .2, .95), (1.9, .2, .95), (1.9, .72, .86), (.1, .72, .86)]
    b.add(Part((.1, .2, .85), (1.9, .74, .96), polygon(roof, "#9FD8F5", ' fill-opacity=".72"') + polygon([(.1, .72, .86), (1.9, .72, .86), (1.9, .74, .78), (.1, .74, .78)], "#F7F9FC")
               + "".join(f'<path d="M{number(project(x, .2, .95)[0])} {number(project(x, .2, .95)[1])}L{number(project(x, .72, .86)[0])} {number(project(x, .72, .86)[1])}" stroke="#fff" stroke-width="2"/>' for x in (.1, .7, 1.3, 1.9))))
    for x in (.13, 1.87):
        b.add(Part((x - .02, .68, 0), (x + .02, .72, .85), pole(x, .7, 0, .86, 2.6), shadow=False))
    x, y = project(1.6, .88)
    b.add(Part((1.5, .8, 0), (1.7, .95, .2), ball(x, y - 5, 6), shadow=False))
    return b


def turnstiles():
    b = Building(2, 1)
    b.ground += on_ground(0, 0, '<rect x="2" y="4" width="96" height="42" rx="3" fill="#CFC7B4"/>')
    for x in (.1, .7, 1.3):
        post = b.box(x, .25, 0, x + .2, .75, .55, "#3A8FD9", top="#7CC3F5")
        post.left('<circle cx="5" cy="8" r="2.600" fill="#7BD95A"/>').right('<rect x="4" y="5" width="17" height="7" rx="1.500" fill="#12283A"/><path d="M7 8.500h8" stroke="#7BD95A" stroke-width="2"/>')
        sx, sy = project(x + .2, .5, .42)
        b.add(Part((x + .2, .42, .2), (x + .5, .58, .5), f'<path d="M{number(sx)} {number(sy)}l17 8M{number(sx)} {number(sy)}l6 15M{number(sx)} {number(sy)}l9-6" stroke="#DCE6EF" stroke-width="3.200" stroke-linecap="round"/><circle cx="{number(sx)}" cy="{number(sy)}" r="3.600" fill="#7D92A8"/>', shadow=False))
    for x in (.06, 1.9):
        b.add(Part((x - .03, .2, 0), (x + .03, .26, 1.3), pole(x, .23, 0, 1.3, 3.4)))
    sign = b.box(.02, .18, 1.0, 1.96, .28, 1.34, "{club1}", club=True, shadow=False)
    sign.left('<path d="M20 4v9M15 9l5 5 5-5M49 4v9M44 9l5 5 5-5M78 4v9M73 9l5 5 5-5" stroke="#fff" stroke-width="3" fill="none" stroke-linecap="round" stroke-linejoin="round"/>')
    person(b, .6, .82, "#FFC93C", "#5A331A")
    return b


def lounge():
    b = Building(3, 3)
    pad(b, "#DDE3E8", "#A9B6C1")
    low = b.box(.3, .3, 0, 2.7, 2.1, .95, "#35506E", top="#4E6682")
    low.left('<rect x="5" y="9" width="110" height="33" fill="url(#glass)"/>' + "".join(f'<path d="M{x} 9v33" stroke="#FFE37A" stroke-width="2"/>' for x in range(5, 116, 22)) + door(50, low.height, low.height, 20, 32, glass=True))
    low.right('<rect x="5" y="9" width="80" height="30" fill="url(#glass)"/>' + "".join(f'<path d="M{x} 9v30" stroke="#FFE37A" stroke-width="2"/>' for x in range(5, 86, 20)))
    b.box(.22, .22, .95, 2.78, 2.18, 1.05, "#F2B82A", top="#FFE08A", shadow=False)
    high = b.box(.6, .5, 1.05, 2.4, 1.55, 1.85, "#35506E", top="#4E6682", shadow=False)
    high.left('<rect x="4" y="5" width="82" height="30" fill="url(#glass)"/>' + "".join(f'<path d="M{x} 5v30" stroke="#FFE37A" stroke-width="1.800"/>' for x in range(4, 88, 20)))
    high.right('<rect x="4" y="5" width="44" height="30" fill="url(#glass)"/><path d="M26 5v30" stroke="#FFE37A" stroke-width="1.800"/>')
    b.box(.52, .42, 1.85, 2.48, 1.63, 1.95, "#F2B82A", top="#FFE9A8", shadow=False)
    star = '<path d="M0-52l7.600 15.600 17 2.300-12.400 12 3 17L0-13.200-15.200-5.100l3-17-12.400-12 17-2.300z" fill="url(#gold)" stroke="#9A5E00" stroke-width="2" stroke-linejoin="round"/><path d="M-2-44l-5 10-11 2" stroke="#fff" stroke-opacity=".85" stroke-width="2.600" fill="none" stroke-linecap="round"/>'
    on_roof(b, 1.5, 1.02, 1.95, star, wide=17)
    b.ground += on_ground(1.28, 2.1, '<rect width="22" height="43" fill="#C0343B"/><path d="M2.500 0v43M19.500 0v43" stroke="#FFD95A" stroke-width="1.600"/>')
    for x in (1.05, 1.95):
        round_tree(b, x, 2.6, .42)
    person(b, 1.5, 2.5, "#1C2B3A", "#5A331A")
    hedge(b, .35, 2.5, .8, 2.68)
    hedge(b, 2.2, 2.5, 2.65, 2.68)
    return b


CLUB = {"gym": gym, "museum": museum, "press_centre": press_centre}
STADIUM = {"video_wall": video_wall, "stadium_gate": stadium_gate, "camera_tower": camera_tower, "dugout": dugout, "turnstiles": turnstiles, "lounge": lounge}
ALL = {**CLUB, **STADIUM}
