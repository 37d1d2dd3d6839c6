#!/usr/bin/env python3
"""Draws the page's icon: a ball in front of the stumps. Both are in the middle, because some phones crop icons to a circle.

usage: icon.py    writes icon-192.png and icon-512.png beside itself"""
import math, pathlib, struct, zlib


def mix(a, b, share):
    return tuple(x + (y - x) * share for x, y in zip(a, b))


def colour(x, y):
    """x, y: from -1 to 1, y upwards"""
    sky, night, grass, gold, shade = (46, 96, 170), (12, 26, 48), (38, 128, 66), (255, 208, 84), (196, 128, 24)
    result = mix(sky, night, min(1, max(0, (y + 0.3) / 1.3))) if y > -0.42 - 0.05 * x * x else mix(grass, (20, 78, 44), min(1, (-0.42 - y) / 0.58))
    for middle in (-0.26, 0, 0.26):  # stumps
        if abs(x - middle) < 0.055 and -0.5 < y < 0.5:
            result = mix(gold, shade, abs(x - middle + 0.02) / 0.075)
    for left, right in ((-0.3, -0.02), (0.02, 0.3)):  # bails
        if left < x < right and 0.5 <= y < 0.56:
            result = gold
    across, above = x - 0.16, y + 0.2  # the ball
    distance = math.hypot(across, above) / 0.36
    if distance < 1:
        height = math.sqrt(1 - distance * distance)
        light = max(0, -0.45 * across / 0.36 + 0.6 * above / 0.36 + 0.66 * height)
        result = mix((92, 8, 16), (236, 52, 48), min(1, light * 1.1))
        seam = (across * 0.8 + above * 0.6) / 0.36 - 0.18 * height  # a great circle, seen from the side
        if abs(seam) < 0.035 or (0.07 < abs(seam) < 0.11 and (across * -0.6 + above * 0.8) / 0.36 * 9 % 1 < 0.55):
            result = mix((150, 120, 110), (255, 244, 226), min(1, light * 1.2))
        if light > 0.97:
            result = mix(result, (255, 255, 255), (light - 0.97) * 9)
    return result


def draw(size, samples=3):
    rows = bytearray()
    for row in range(size):
        rows += b'\0'
        for column in range(size):
            colours = [colour((column + (i + 0.5) / samples) / size * 2 - 1, 1 - (row + (j + 0.5) / samples) / size * 2)
                       for i in range(samples) for j in range(samples)]
            rows += bytes(min(255, round(sum(channel) / len(colours))) for channel in zip(*colours))
    return rows


def chunk(kind, data):
    return struct.pack('>I', len(data)) + kind + data + struct.pack('>I', zlib.crc32(kind + data))


for size in (192, 512):
    picture = b'\x89PNG\r\n\x1a\n' + chunk(b'IHDR', struct.pack('>IIBBBBB', size, size, 8, 2, 0, 0, 0))
    picture += chunk(b'IDAT', zlib.compress(draw(size), 9)) + chunk(b'IEND', b'')
    (pathlib.Path(__file__).parent / f'icon-{size}.png').write_bytes(picture)
