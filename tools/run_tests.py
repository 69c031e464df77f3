#!/usr/bin/env python3
"""Runs every test in a few processes at once, and prints the logs of those that failed.

    tools/run_tests.py build/test             what ./test does once all is built
    tools/run_tests.py build/test --play      the client also plays from the log-in to the map, without a display
    tools/run_tests.py build/test --shuffle   the tests in another order; its number repeats it: --shuffle=7
"""
import argparse, os, random, re, subprocess, sys, tempfile, threading, time
from concurrent.futures import ThreadPoolExecutor

options = argparse.ArgumentParser(usage=__doc__)
options.add_argument('build')
options.add_argument('--play', action='store_true')
options.add_argument('--shuffle', nargs='?', type=int, const=random.randrange(1000))
options = options.parse_args()

LONGEST = 900  # seconds for one process
here = os.path.dirname(os.path.dirname(os.path.abspath(__file__)))
program = os.path.join(os.path.abspath(options.build), 'client_tests')
processes = os.cpu_count() or 4
lock = threading.Lock()
passed, failed = [], []


def told(name, log):
    """Keeps a result; a log tells of a failure."""
    with lock:
        (passed if log is None else failed).append(name)
        if log is not None: print(f'--- {name} failed ---\n{log.rstrip()}\n', flush=True)


def start(command, log, folder):
    # Mesa draws without threads of its own: the leak check can't stop them.
    surroundings = os.environ | {'TMPDIR': folder, 'XDG_CACHE_HOME': folder, 'LP_NUM_THREADS': '0',
                                 'ASAN_OPTIONS': 'quarantine_size_mb=32'}  # else each process takes a gigabyte
    for display in ('DISPLAY', 'WAYLAND_DISPLAY'): surroundings.pop(display, None)
    try:
        return subprocess.run(command, stdout=log, stderr=log, env=surroundings, cwd=here, timeout=LONGEST).returncode
    except subprocess.TimeoutExpired:
        log.write(f'ended after {LONGEST} s\n'.encode())
        return 1


def check(name, *command):
    with tempfile.TemporaryDirectory(prefix='check_') as folder, open(folder + '/log', 'w+b') as log:
        code = start(command, log, folder)
        log.seek(0)
        told(name, log.read().decode(errors='replace') if code else None)


def run(tests, isSecondTry=False):
    """One process for these tests; another one for what is left when a test ends it."""
    while tests:
        with tempfile.TemporaryDirectory(prefix='tests_') as folder, open(folder + '/log', 'w+b') as log:
            code = start([program, '--gtest_filter=' + ':'.join(tests)], log, folder)
            log.seek(0)
            lines = log.read().decode(errors='replace').splitlines()
        left, running, text, isToldOf = list(tests), None, [], False
        for line in lines:
            event = re.match(r'\[ *(RUN|OK|FAILED|SKIPPED) *\] ([^\s,]+)', line)
            if event and event[1] == 'RUN':
                running, text = event[2], []
            elif event and event[2] == running:
                if event[1] == 'FAILED': isToldOf = True
                told(running, '\n'.join(text) if event[1] == 'FAILED' else None)
                left.remove(running)
                running, text = None, []
            else:
                text.append(line)
        if running:
            told(running, '\n'.join(text + [f'The process ended with {code}.']))
            left.remove(running)
        elif not left and not isSecondTry and any('LeakSanitizer has encountered a fatal error' in line for line in text):
            # The leak check itself crashed, which happens under load: it says nothing of leaks, so all of it again.
            with lock: passed[:] = [name for name in passed if name not in tests]
            return run(tests, True)
        elif code and not isToldOf or left:  # a leak, or no test at all
            return told(f'the end of {tests[0]} and others', '\n'.join(text + [f'The process ended with {code}.']))
        tests = left


began = time.monotonic()
suite, tests = '', []
for line in subprocess.check_output([program, '--gtest_list_tests'], text=True).splitlines():
    name = line.split('#')[0].strip()
    if not line.startswith(' '): suite = name
    elif 'DISABLED_' not in suite + name: tests.append(suite + name)
if options.shuffle is not None:
    print('--shuffle=%d' % options.shuffle)
    random.Random(options.shuffle).shuffle(tests)

with ThreadPoolExecutor(processes) as pool:
    work = []
    if options.play: work.append(pool.submit(check, './run', os.path.join(options.build, 'play')))
    # Dealt out like cards, since slow tests stand side by side.
    work += [pool.submit(run, tests[i::processes]) for i in range(min(processes, len(tests)))]
    work.append(pool.submit(check, 'the sample world', sys.executable, 'data/check.py', os.path.join(options.build, 'pack')))
    work.append(pool.submit(check, 'headers lean downwards', sys.executable, 'tools/check_includes.py'))
    work.append(pool.submit(check, 'each class has one header', sys.executable, 'tools/check_names.py'))
    for each in work: each.result()

for name in failed: print('failed:', name)
print(f'{time.monotonic() - began:.0f} s')
print(f'{len(passed)} passed, {len(failed)} failed')
sys.exit(bool(failed))
