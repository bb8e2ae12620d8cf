// A thread of its own carries the requests out.
#include "Engine/Data/HttpTransfers.h"

#include <curl/curl.h>
#include <unistd.h>

#include <atomic>
#include <cerrno>
#include <cstdio>
#include <cstring>
#include <filesystem>
#include <map>
#include <mutex>
#include <thread>

#include "Engine/Core/Frame.h"
#include "Engine/Data/NetworkThread.h"
#include "Engine/Data/WebAddress.h"

namespace Engine {
namespace {

// Both threads touch this, hence the atomics. It is held by shared_ptr, because a report may still
// wait in the main thread's queue when its Transfer is already gone.
struct Meter {
    std::atomic<int64_t> Received = 0, Expected = 0;
    std::atomic<bool> IsReported = false;  // the main thread has not looked yet
};

// One request while it runs; belongs to the network thread.
class Transfer {
public:
    Transfer(uint64_t id, HttpRequest request) : Id(id), _request(std::move(request)) {}
    // The part file is deleted unless KeepFile has renamed it and cleared _part. The header list
    // is freed after the handle, since curl keeps a pointer to the list and not a copy.
    ~Transfer() {
        CloseFile();
        if (!_part.empty()) unlink(_part.c_str());
        if (Easy) curl_easy_cleanup(Easy);
        curl_slist_free_all(_headers);
    }
    Transfer(const Transfer&) = delete;
    Transfer& operator=(const Transfer&) = delete;

    // False when it cannot even begin; Error says why.
    bool Start() {
        Easy = curl_easy_init();
        if (!Easy) return Fail("there is no memory left for a request");
        std::optional<WebAddress> address = WebAddress::Parse(_request.Url);  // curl says what is wrong with it
        bool staysHere = address && address->IsThisComputer();
        // What can be read and changed on the way must not travel.
        if (address && address->Scheme == "http" && !staysHere) return Fail("only https leads to another computer");
        if (staysHere) Set(CURLOPT_NOPROXY, "*");
        // Opened before anything is sent, so a target that cannot be written costs no request.
        if (!_request.File.empty() && !OpenFile()) return false;
        bool reads = _request.Method == "GET";
        Set(CURLOPT_PRIVATE, this);
        Set(CURLOPT_URL, _request.Url.c_str());
        Set(CURLOPT_DEFAULT_PROTOCOL, "https");
        Set(CURLOPT_PROTOCOLS_STR, reads ? "http,https,file" : "http,https");
        Set(CURLOPT_REDIR_PROTOCOLS_STR, "https");
        Set(CURLOPT_FOLLOWLOCATION, reads ? 1L : 0L);  // what is told to one server is for no other
        Set(CURLOPT_MAXREDIRS, 5L);
        // Without this curl may use signals for its timeouts, which does not go together with
        // several threads.
        Set(CURLOPT_NOSIGNAL, 1L);
        Set(CURLOPT_USERAGENT, "Gastrolume");
        Set(CURLOPT_ERRORBUFFER, _reason);
        Set(CURLOPT_CONNECTTIMEOUT_MS, 15000L);
        Set(CURLOPT_TIMEOUT_MS, static_cast<long>(_request.SecondsLimit * 1000));
        // Less than 1 byte per second for this long ends the transfer. curl takes whole seconds
        // and reads 0 as no check, so a limit of 0.5 is raised to 1.
        if (_request.StallLimit > 0) {
            Set(CURLOPT_LOW_SPEED_LIMIT, 1L);
            Set(CURLOPT_LOW_SPEED_TIME, std::max(1L, static_cast<long>(_request.StallLimit)));
        }
        if (_request.File.empty()) Set(CURLOPT_ACCEPT_ENCODING, "");

        if (_request.Method == "HEAD") {
            Set(CURLOPT_NOBODY, 1L);
        } else if (!reads) {
            // PUT and the other methods with a body go the way of a POST; only the name is
            // replaced below.
            Set(CURLOPT_POST, 1L);
            Set(CURLOPT_POSTFIELDSIZE_LARGE, static_cast<curl_off_t>(_request.Body.size()));
            // A body that curl holds is sent again by itself when a line breaks that was used before.
            Set(CURLOPT_READFUNCTION, &Transfer::OnSend);
            Set(CURLOPT_READDATA, this);
            Set(CURLOPT_CUSTOMREQUEST, _request.Method.c_str());
        }
        for (const std::string& header : _request.Headers) {
            if (header.find_first_of("\r\n") != std::string::npos) return Fail("a header holds a line break");
            _headers = curl_slist_append(_headers, header.c_str());
        }
        _headers =
            curl_slist_append(_headers, "Expect:");  // else a large body waits for a permission that rarely comes
        Set(CURLOPT_HTTPHEADER, _headers);

        Set(CURLOPT_WRITEFUNCTION, &Transfer::OnBytes);
        Set(CURLOPT_WRITEDATA, this);
        if (_request.Progress) {
            Set(CURLOPT_NOPROGRESS, 0L);
            Set(CURLOPT_XFERINFOFUNCTION, &Transfer::OnProgress);
            Set(CURLOPT_XFERINFODATA, this);
        }
        return true;
    }

    // Also called for a transfer whose Start failed. Either Error is set, and the reply has code 0
    // and no body, or the server's status is passed on, even a 404 with its page.
    HttpReply Finish(CURLcode result) {
        HttpReply reply;
        long code = 0;
        if (Easy) curl_easy_getinfo(Easy, CURLINFO_RESPONSE_CODE, &code);
        bool isFileAddress = _request.Url.starts_with("file:");
        // A reason left by Fail goes first: when Take refuses bytes, curl itself knows only that
        // writing failed.
        if (result != CURLE_OK && Error.empty()) Error = *_reason ? _reason : curl_easy_strerror(result);
        if (Error.empty()) {
            reply.Code = isFileAddress && code == 0 ? 200 : static_cast<int>(code);
            // Must happen before Error is copied into the reply, because a failing KeepFile sets
            // it.
            if (!_request.File.empty() && reply.IsDone() && !KeepFile()) reply.Code = 0;
        }
        reply.Error = Error;
        if (Error.empty()) reply.Body = std::move(_body);
        return reply;
    }

    const uint64_t Id;
    CURL* Easy = nullptr;
    std::string Error;

private:
    template <class T>
    void Set(CURLoption option, T value) {
        curl_easy_setopt(Easy, option, value);
    }
    bool Fail(std::string reason) {
        Error = std::move(reason);
        return false;
    }

    bool OpenFile() {
        std::error_code ignored;
        std::filesystem::create_directories(std::filesystem::path(_request.File).parent_path(), ignored);
        // With Id 7, map.bin is written as map.bin.part7. The id keeps two downloads of one target
        // apart, and staying in the same folder lets rename replace the target in one step.
        _part = _request.File + ".part" + std::to_string(Id);
        _file = std::fopen(_part.c_str(), "wb");
        if (_file) return true;
        std::string reason = std::strerror(errno);
        _part.clear();
        return Fail("cannot write " + _request.File + ": " + reason);
    }
    // The pointer is cleared first, so a second call, such as the destructor's after KeepFile,
    // does nothing and returns true.
    bool CloseFile() {
        FILE* file = std::exchange(_file, nullptr);
        return !file || std::fclose(file) == 0;
    }
    // Needs the file that Start has opened. The bytes must be on the disk before the rename, or a
    // crash could leave the target's name on an incomplete file.
    bool KeepFile() {
        bool flushed = std::fflush(_file) == 0 && fsync(fileno(_file)) == 0;
        if (!CloseFile() || !flushed || std::rename(_part.c_str(), _request.File.c_str()) != 0)
            return Fail("cannot write " + _request.File + ": " + std::strerror(errno));
        _part.clear();
        return true;
    }

    // Hands out the next piece of the body. With 100000 bytes and room for 65536, the calls give
    // 65536, then 34464, and after that 0, the end.
    static size_t OnSend(char* to, size_t size, size_t count, void* self) {
        auto& transfer = *static_cast<Transfer*>(self);
        const size_t sent = transfer._request.Body.copy(to, size * count, transfer._sent);
        transfer._sent += sent;
        return sent;
    }
    static size_t OnBytes(char* bytes, size_t size, size_t count, void* self) {
        // A count other than the one offered makes curl end the transfer, so 0 passes on Take's
        // refusal.
        return static_cast<Transfer*>(self)->Take({bytes, size * count}) ? size * count : 0;
    }
    bool Take(std::string_view bytes) {
        long code = 0;
        curl_easy_getinfo(Easy, CURLINFO_RESPONSE_CODE, &code);
        if (_file && code < 300) {  // a page that explains an error is no download
            if (std::fwrite(bytes.data(), 1, bytes.size(), _file) == bytes.size()) return true;
            return Fail("cannot write " + _request.File + ": " + std::strerror(errno));
        }
        // Checked before appending, so a body of exactly LargestBody is still accepted. The error
        // page of a failed download counts against the same limit.
        if (_body.size() + bytes.size() > _request.LargestBody) return Fail("the answer is too large");
        _body += bytes;
        return true;
    }

    static int OnProgress(void* self, curl_off_t expected, curl_off_t received, curl_off_t, curl_off_t) {
        auto& transfer = *static_cast<Transfer*>(self);
        auto& meter = *transfer._meter;
        if (received == meter.Received && expected == meter.Expected) return 0;
        meter.Received = received;
        meter.Expected = expected;
        // One report at a time waits in the queue. Until it runs, later numbers only overwrite the
        // meter, and it delivers the newest.
        if (!meter.IsReported.exchange(true))
            MainThread::Run([id = transfer.Id, shared = transfer._meter] {
                // Cleared before the numbers are read, so a change that comes after the reading
                // queues a new report. The other way round the last change could be lost.
                shared->IsReported = false;
                HttpTransfers::Progressed(id, shared->Received, shared->Expected);
            });
        return 0;
    }

    HttpRequest _request;
    size_t _sent = 0;  // of the request's body
    std::string _body;
    std::string _part;
    FILE* _file = nullptr;
    curl_slist* _headers = nullptr;
    char _reason[CURL_ERROR_SIZE] = {};
    std::shared_ptr<Meter> _meter = std::make_shared<Meter>();
};

// Other threads only leave orders in _added and _cancelled under _lock and wake the loop. _running
// and the transfers in it belong to the network thread and need no lock.
class Network {
public:
    static Network& Get() {
        MainThread::IsCurrent();  // the queue must outlive the thread that fills it
        static Network network;
        return network;
    }

    void Add(std::unique_ptr<Transfer> transfer) {
        {
            std::lock_guard lock(_lock);
            _added.push_back(std::move(transfer));
        }
        curl_multi_wakeup(_multi);
    }
    // Does not wait. If the answer is already in the main thread's queue, Answered finds nobody
    // under this id, because Http.cpp forgets the call as well.
    void Cancel(uint64_t id) {
        {
            std::lock_guard lock(_lock);
            _cancelled.push_back(id);
        }
        curl_multi_wakeup(_multi);
    }

private:
    Network() {
        curl_global_init(CURL_GLOBAL_DEFAULT);
        _multi = curl_multi_init();
        _thread = std::thread([this] { Run(); });
    }
    // The wake-up spares the rest of a poll of up to a second. The multi handle may go only when
    // the thread no longer uses it.
    ~Network() {
        _ends = true;
        curl_multi_wakeup(_multi);
        _thread.join();
        curl_multi_cleanup(_multi);
    }

    void Run() {
        SurviveBrokenPipes();
        while (!_ends) {
            TakeOrders();
            int running = 0, left = 0;
            curl_multi_perform(_multi, &running);
            while (CURLMsg* message = curl_multi_info_read(_multi, &left)) {
                if (message->msg != CURLMSG_DONE) continue;
                Transfer* transfer = nullptr;
                curl_easy_getinfo(message->easy_handle, CURLINFO_PRIVATE, &transfer);
                // The id and the result are passed by value, since removing the handle in End
                // makes the message invalid.
                End(transfer->Id, message->data.result);
            }
            // Sleeps until a socket stirs, a wake-up comes or 1000 ms are over. A wake-up from
            // before the call still counts, so an order left since TakeOrders is not overlooked.
            curl_multi_poll(_multi, nullptr, 0, 1000, nullptr);
        }
        // What still runs gets no answer. The handles must leave the multi handle before their
        // transfers clean them up.
        for (auto& [id, transfer] : _running) curl_multi_remove_handle(_multi, transfer->Easy);
        _running.clear();
    }

    // Swapping the lists out keeps the lock free while Start opens files. Added ones come first,
    // so that a request begun and cancelled within one round is found in _running and dropped
    // without an answer.
    void TakeOrders() {
        std::vector<std::unique_ptr<Transfer>> added;
        std::vector<uint64_t> cancelled;
        {
            std::lock_guard lock(_lock);
            added.swap(_added);
            cancelled.swap(_cancelled);
        }
        for (auto& transfer : added) {
            uint64_t id = transfer->Id;
            bool started = transfer->Start();
            if (started) curl_multi_add_handle(_multi, transfer->Easy);
            // Entered even when Start failed, because End looks the transfer up here.
            _running[id] = std::move(transfer);
            if (!started) End(id, CURLE_FAILED_INIT);
        }
        for (uint64_t id : cancelled) {
            auto found = _running.find(id);
            if (found == _running.end()) continue;
            curl_multi_remove_handle(_multi, found->second->Easy);
            _running.erase(found);
        }
    }

    void End(uint64_t id, CURLcode result) {
        auto found = _running.find(id);
        std::unique_ptr<Transfer> transfer = std::move(found->second);
        _running.erase(found);
        if (transfer->Easy) curl_multi_remove_handle(_multi, transfer->Easy);
        auto reply = std::make_shared<HttpReply>(transfer->Finish(result));
        transfer.reset();  // what a failed download left is gone before anyone hears of it
        MainThread::Run([id, reply] { HttpTransfers::Answered(id, *reply); });
    }

    CURLM* _multi = nullptr;
    std::map<uint64_t, std::unique_ptr<Transfer>> _running;
    std::mutex _lock;
    std::vector<std::unique_ptr<Transfer>> _added;
    std::vector<uint64_t> _cancelled;
    std::atomic<bool> _ends = false;
    std::thread _thread;
};

}  // namespace

void HttpTransfers::Begin(uint64_t id, HttpRequest request) {
    Network::Get().Add(std::make_unique<Transfer>(id, std::move(request)));
}
void HttpTransfers::Cancel(uint64_t id) {
    Network::Get().Cancel(id);
}

}  // namespace Engine
