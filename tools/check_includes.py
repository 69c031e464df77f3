#!/usr/bin/env python3
"""Fails on a header that includes one of a room above its own. Sources may look upwards, headers never do."""
import os, re, sys

ROOMS = {name: level for level, names in enumerate([
    ['platform'], ['framework'], ['config', 'net'], ['player'], ['ui'], ['game', 'items', 'scene', 'units', 'combat'], ['features']])
    for name in names}
root = os.path.join(os.path.dirname(os.path.abspath(__file__)), '..', 'src')
bad = 0
for folder, _, files in os.walk(root):
    room = os.path.relpath(folder, root).split(os.sep)[0]
    for name in files:
        if not name.endswith('.h'):
            continue
        path = os.path.join(folder, name)
        for number, line in enumerate(open(path, encoding='utf-8'), 1):
            include = re.match(r'\s*#\s*include\s+"([^"/]+)/', line)
            if not include:
                continue
            other = include.group(1)
            if other in ('proto', 'google') or ROOMS.get(other, -1) > ROOMS[room]:
                print(f'{os.path.relpath(path)}:{number}: {room} must not include {other} in a header')
                bad += 1
sys.exit(1 if bad else 0)
