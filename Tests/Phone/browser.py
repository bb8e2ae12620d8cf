"""A browser without a window, with the screen and the fingers of a phone, and a server that counts what it sends."""
import base64, functools, http.server, json, os, re, select, signal, subprocess, threading, time
from pathlib import Path

Width, Height = 2400, 1080  # of the phone


class Server:
    """Offers a folder, and remembers how much of it went out. What `refused` names breaks off, as in a weak network;
    in a slow one `pace` bytes of the content arrive in a second."""

    def __init__(self, folder):
        self.sent, self.refused, self.pace = [], None, None

        class Handler(http.server.SimpleHTTPRequestHandler):
            protocol_version = 'HTTP/1.1'
            extensions_map = {'.html': 'text/html', '.js': 'text/javascript', '.css': 'text/css', '.png': 'image/png', '': 'application/octet-stream'}

            def log_message(self, *_):
                pass

            def send_head(handler):
                path = Path(handler.translate_path(handler.path))
                if self.refused and re.search(self.refused, path.name):
                    handler.close_connection = True
                    return None
                self.sent.append((path.name or 'index.html', path.stat().st_size if path.is_file() else 0))
                return super().send_head()

            def copyfile(handler, source, to):
                if not self.pace or 'Content-' not in handler.path:
                    return super().copyfile(source, to)
                while part := source.read(self.pace // 10):
                    to.write(part)
                    time.sleep(0.1)

        self.http = http.server.ThreadingHTTPServer(('127.0.0.1', 0), functools.partial(Handler, directory=folder))
        self.http.daemon_threads = True
        self.http.handle_error = lambda *_: None  # a browser that was killed
        threading.Thread(target=self.http.serve_forever, daemon=True).start()
        self.address = f'http://127.0.0.1:{self.http.server_port}/'

    def megabytes(self):
        return sum(size for _, size in self.sent) / 1e6

    def stop(self):
        self.http.shutdown()
        self.http.server_close()


class Browser:
    """Chromium, spoken to through a pipe. Whatever takes too long fails with a sentence.

    Without a graphics chip each pixel costs, so only pictures are as sharp as a phone's: then the density is 3."""

    def __init__(self, profile, density=1, patience=60):
        self.density = density
        self.patience, self.last, self.console, self.rest, self.game = patience, 0, [], b'', None
        to_browser, self.write_end = os.pipe()
        self.read_end, from_browser = os.pipe()
        arguments = ['chromium', '--headless=new', '--no-sandbox', '--use-angle=swiftshader', '--enable-unsafe-swiftshader', '--no-first-run',
                     '--disable-background-networking', '--disable-component-update', '--autoplay-policy=user-gesture-required',
                     f'--user-data-dir={profile}', '--remote-debugging-pipe', f'--window-size={Width // 3},{Height // 3}', 'about:blank']

        self.log = open(f'{profile}.log', 'ab')
        # It reads from 3 and writes to 4.
        self.process = subprocess.Popen(['bash', '-c', f'exec "$@" 3<&{to_browser} 4>&{from_browser}', '-', *arguments], stdin=subprocess.DEVNULL,
                                        stdout=self.log, stderr=self.log, pass_fds=(to_browser, from_browser), start_new_session=True)
        os.close(to_browser)
        os.close(from_browser)
        self.session = None
        try:
            target = self.call('Target.createTarget', url='about:blank')['targetId']
            self.session = self.call('Target.attachToTarget', targetId=target, flatten=True)['sessionId']
        except Exception as error:
            self.kill()
            raise RuntimeError(f'Chromium does not start: {error}; its own words are in {profile}.log') from None
        self.call('Runtime.enable')
        self.call('Target.setAutoAttach', autoAttach=True, waitForDebuggerOnStart=False, flatten=True)
        self.call('Emulation.setDeviceMetricsOverride', width=Width // 3, height=Height // 3, deviceScaleFactor=density, mobile=True)
        self.call('Emulation.setTouchEmulationEnabled', enabled=True, maxTouchPoints=5)

    def send(self, method, session=None, **parameters):
        self.last += 1
        message = {'id': self.last, 'method': method, 'params': parameters}
        if session or self.session:
            message['sessionId'] = session or self.session
        os.write(self.write_end, json.dumps(message).encode() + b'\0')
        return self.last

    def call(self, method, session=None, **parameters):
        sent = self.send(method, session, **parameters)
        end = time.monotonic() + self.patience
        while True:
            answer = self.receive(end - time.monotonic(), method)
            if answer.get('id') == sent:
                if 'error' in answer:
                    raise RuntimeError(f"{method}: {answer['error']['message']}")
                return answer['result']

    def receive(self, seconds, what):
        while b'\0' not in self.rest:
            if seconds <= 0 or not select.select([self.read_end], [], [], seconds)[0]:
                raise TimeoutError(f'no answer to {what}')
            part = os.read(self.read_end, 1 << 20)
            if not part:
                raise RuntimeError('the browser has ended')
            self.rest += part
        line, self.rest = self.rest.split(b'\0', 1)
        message = json.loads(line)
        if message.get('method') == 'Target.attachedToTarget' and message['params']['targetInfo']['url'].endswith('Game.js'):
            self.game = message['params']['sessionId']
            self.send('Runtime.enable', self.game)
        if message.get('method') == 'Runtime.consoleAPICalled':
            self.console.append(' '.join(str(each.get('value', each.get('description', ''))) for each in message['params']['args']))
        if message.get('method') == 'Runtime.exceptionThrown':
            details = message['params']['exceptionDetails']
            self.console.append('Error: ' + details.get('exception', {}).get('description', details['text']))
        return message

    def run(self, script, session=None):
        result = self.call('Runtime.evaluate', session, expression=script, awaitPromise=True, returnByValue=True)
        if 'exceptionDetails' in result:
            raise RuntimeError(result['exceptionDetails'].get('exception', {}).get('description', script))
        return result['result'].get('value')

    def ask(self, script):
        """Runs where the game runs. `told` reads a text that the game answers with."""
        return self.run('{ const told = at => { const bytes = new Uint8Array(game.memory.buffer, at, 400);'
                        'return new TextDecoder().decode(bytes.slice(0, bytes.indexOf(0))) };' + script + '}', self.game)

    def open(self, address):
        self.game = None
        self.call('Page.navigate', url=address)

    def until(self, script, seconds=60):
        """Waits until it is true, and answers with it."""
        end = time.monotonic() + seconds
        while time.monotonic() < end:
            value = self.run(script)
            if value:
                return value
            time.sleep(0.1)
        raise TimeoutError(f'not within {seconds} s: {script}\n' + '\n'.join(self.console[-15:]))

    def frame(self):
        return int(self.ask('told(game.howFar())').rsplit('frame=')[1])

    def until_asked(self, script):
        while not (value := self.ask(script)):
            time.sleep(0.1)
        return value

    def until_told(self, text, seconds=60):
        """Waits until the game says that of how far the player is."""
        end, told = time.monotonic() + seconds, ''
        while text not in told:
            if time.monotonic() > end:
                raise TimeoutError(f'not within {seconds} s: {text}, but {told}')
            time.sleep(0.1)
            told = self.ask('told(game.howFar())')
        return told

    def processes(self, kind):
        """Those that draw the page ("renderer") or talk to the graphics chip ("gpu-process")."""
        for process in Path('/proc').glob('[0-9]*'):
            try:
                if f'--type={kind}'.encode() in (process / 'cmdline').read_bytes() and os.getpgid(int(process.name)) == self.process.pid:
                    yield process
            except OSError:
                pass

    def megabytes(self):
        """What is in use: the browser clears up what isn't only when it likes to."""
        for session in filter(None, (self.session, self.game)):
            self.call('HeapProfiler.collectGarbage', session)

        def held(process):
            return int(re.search(r'^Pss: +(\d+)', (process / 'smaps_rollup').read_text(), re.M)[1]) // 1024
        return {kind: max(map(held, self.processes(kind)), default=0) for kind in ('renderer', 'gpu-process')}

    def game_seconds(self):
        """What the game's thread has had of the processor."""
        for process in self.processes('renderer'):
            for thread in (process / 'task').iterdir():
                if (thread / 'comm').read_text().startswith('DedicatedWorker'):
                    return int((thread / 'schedstat').read_text().split()[0]) / 1e9

    def touch(self, *points, type='touchStart'):
        self.call('Input.dispatchTouchEvent', type=type, touchPoints=[{'x': x / self.density, 'y': y / self.density, 'id': i} for i, (x, y) in enumerate(points)])

    def tap(self, x, y):
        self.touch((x, y))
        self.touch(type='touchEnd')

    def picture(self):
        return base64.b64decode(self.call('Page.captureScreenshot', format='png')['data'])

    def until_still(self, seconds=30):
        """Waits until nothing moves any more, and answers with what is seen then."""
        end, before = time.monotonic() + seconds, b''
        while before != (before := self.picture()):
            if time.monotonic() > end:
                raise TimeoutError(f'something still moves after {seconds} s')
            time.sleep(3)
        return before

    def kill(self):
        """At once, as a phone does it."""
        if self.process.poll() is None:
            os.killpg(self.process.pid, signal.SIGKILL)
        self.process.wait(20)
        for end in (self.read_end, self.write_end):
            try:
                os.close(end)
            except OSError:
                pass
        self.log.close()
