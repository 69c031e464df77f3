#!/usr/bin/env python3
"""Fails on two headers that define a class of one name: a source that includes the wrong one would use the other's."""
import os, re, sys

root = os.path.join(os.path.dirname(os.path.abspath(__file__)), '..', 'src')
LINE = re.compile(r'^(?:namespace (?P<opened>\w+) \{$|\}  // namespace (?P<closed>\w+)|'
                  r'(?:template <.*> )?(?:class|struct|enum class|enum|union) (?P<name>\w+)(?: final)?(?: : [^;]*)? ?\{)', re.M)


def definitions(text):
    spaces = []
    for found in LINE.finditer(text):
        if found['opened']: spaces.append(found['opened'])
        elif found['closed']: spaces.pop()
        else: yield '::'.join(spaces + [found['name']])


places = {}
for folder, _, files in os.walk(root):
    for name in files:
        if not name.endswith('.h'): continue
        path = os.path.join(folder, name)
        for found in set(definitions(open(path, encoding='utf-8').read())):
            places.setdefault(found, []).append(os.path.relpath(path))
bad = {name: paths for name, paths in places.items() if len(paths) > 1}
for name, paths in sorted(bad.items()): print(f'{name} is defined in {" and ".join(sorted(paths))}')
sys.exit(1 if bad else 0)
