"""A browser without a window, with the screen and the fingers of a phone, and a server that counts what it sends."""
import base64, functools, http.server, json, os, select, signal, subprocess, threading, time
from pathlib import Path

Width, Height, Ratio = 2400, 1080, 3


class Server:
    """Offers a folder, and remembers how much of it went out."""

    def __init__(self, folder):
        self.sent, self.delay = [], 0

        class Handler(http.server.SimpleHTTPRequestHandler):
            protocol_version = 'HTTP/1.1'
            extensions_map = {'.html': 'text/html', '.js': 'text/javascript', '.css': 'text/css', '.png': 'image/png', '': 'application/octet-stream'}

            def log_message(self, *_):
                pass

            def send_head(handler):
                path = Path(handler.translate_path(handler.path))
                self.sent.append((path.name or 'index.html', path.stat().st_size if path.is_file() else 0))
                return super().send_head()

        self.http = http.server.ThreadingHTTPServer(('127.0.0.1', 0), functools.partial(Handler, directory=folder))
        self.http.daemon_threads = True
        threading.Thread(target=self.http.serve_forever, daemon=True).start()
        self.address = f'http://127.0.0.1:{self.http.server_port}/'

    def megabytes(self):
        return sum(size for _, size in self.sent) / 1e6

    def stop(self):
        self.http.shutdown()
        self.http.server_close()


class Browser:
    """Chromium, spoken to through a pipe. Whatever takes too long fails with a sentence."""

    def __init__(self, profile, patience=60):
        self.patience, self.last, self.console, self.rest = patience, 0, [], b''
        to_browser, self.write_end = os.pipe()
        self.read_end, from_browser = os.pipe()
        arguments = ['chromium', '--headless=new', '--no-sandbox', '--use-angle=swiftshader', '--enable-unsafe-swiftshader', '--no-first-run',
                     '--disable-background-networking', '--disable-component-update', '--autoplay-policy=user-gesture-required',
                     f'--user-data-dir={profile}', '--remote-debugging-pipe', f'--window-size={Width // Ratio},{Height // Ratio}', 'about:blank']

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
        self.call('Emulation.setDeviceMetricsOverride', width=Width // Ratio, height=Height // Ratio, deviceScaleFactor=Ratio, mobile=True)
        self.call('Emulation.setTouchEmulationEnabled', enabled=True, maxTouchPoints=5)

    def call(self, method, **parameters):
        self.last += 1
        message = {'id': self.last, 'method': method, 'params': parameters}
        if self.session:
            message['sessionId'] = self.session
        os.write(self.write_end, json.dumps(message).encode() + b'\0')
        end = time.monotonic() + self.patience
        while True:
            answer = self.receive(end - time.monotonic(), method)
            if answer.get('id') == message['id']:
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
        if message.get('method') == 'Runtime.consoleAPICalled':
            self.console.append(' '.join(str(each.get('value', each.get('description', ''))) for each in message['params']['args']))
        if message.get('method') == 'Runtime.exceptionThrown':
            details = message['params']['exceptionDetails']
            self.console.append('Error: ' + details.get('exception', {}).get('description', details['text']))
        return message

    def run(self, script):
        result = self.call('Runtime.evaluate', expression=script, awaitPromise=True, returnByValue=True)
        if 'exceptionDetails' in result:
            raise RuntimeError(result['exceptionDetails'].get('exception', {}).get('description', script))
        return result['result'].get('value')

    def open(self, address):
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

    def touch(self, *points, type='touchStart'):
        self.call('Input.dispatchTouchEvent', type=type, touchPoints=[{'x': x / Ratio, 'y': y / Ratio, 'id': i} for i, (x, y) in enumerate(points)])

    def tap(self, x, y):
        self.touch((x, y))
        self.touch(type='touchEnd')

    def picture(self, file):
        Path(file).write_bytes(base64.b64decode(self.call('Page.captureScreenshot', format='png')['data']))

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
