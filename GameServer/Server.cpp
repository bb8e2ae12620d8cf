/*
 * Takes the game's requests and its lasting lines from the listener and leads each to the code
 * that registered for its path. A request goes through Answer, which tries the places first and
 * then an operation; a line goes through Welcome, and where a login is needed it waits among the
 * strangers until LetIn knows the player. Each of them works on a Call from NewCall, which refers
 * to the one database and the one memory. A database file that proves damaged, at the start or
 * later, is set aside and a new one is opened in its place.
 */
#include "GameServer/Server.h"

#include <fcntl.h>
#include <sys/file.h>
#include <unistd.h>

#include <algorithm>
#include <cerrno>
#include <chrono>
#include <ctime>
#include <filesystem>

#include "Engine/Core/Guard.h"
#include "Engine/Core/Log.h"
#include "Engine/Data/Digest.h"
#include "Engine/Data/TextTree.h"
#include "GameServer/Database.h"
#include "GameServer/Days.h"
#include "GameServer/Events.h"
#include "GameServer/Levels.h"
#include "GameServer/Neighbours.h"
#include "GameServer/Repeated.h"
#include "GameServer/Service.h"
#include "GameServer/Words.h"

namespace GameServer {
namespace {

// The data goes in as it is, so it must be JSON already, and "null" where there is none; only the
// error is turned into JSON here. Envelope(400, "null", "no", 3) gives
// {"code":400,"status":"Error","data":null,"errorMessage":"no","errorCode":3}, and 400 is the HTTP
// code, too.
WebReply Envelope(int code, std::string_view data, const std::string& error = {}, int errorCode = 0) {
    std::string body = "{\"code\":" + std::to_string(code) + ",\"status\":\"" + (code == 200 ? "OK" : "Error") + "\",";
    body += "\"data\":" + std::string(data) + ",\"errorMessage\":" + Json(error).ToText() +
            ",\"errorCode\":" + std::to_string(errorCode) + "}";
    return {.Code = code, .Body = std::move(body)};
}

constexpr size_t LargestQuestion = 1 << 16;
constexpr int64_t LongestSilence = 30;  // seconds, on a line that needs a login

// The list is emptied before the first act runs, so no act is done twice, and one that adds
// another doesn't disturb the loop.
void DoAfterwards(Call& call) {
    for (const auto& act : std::exchange(call.Afterwards, {})) Engine::Guarded("telling others", act);
}

const Answering* FindOperation(std::string_view path) {
    for (const Answering& operation : Registered<Answering>::All())
        if (operation.Path == path) return &operation;
    return nullptr;
}

}  // namespace

// The link leads to the running program, so the folder from which it was started doesn't matter.
std::string BesideProgram(const std::string& file) {
    return std::filesystem::read_symlink("/proc/self/exe").parent_path() / file;
}

Server::Server(const std::string& folder, uint16_t port, const Switches& allowed) : _folder(folder), _allowed(allowed) {
    if (!folder.empty()) std::filesystem::create_directories(folder);
    try {
        OpenData();
    } catch (const DatabaseError& error) {
        // Only damage justifies a new file. With any other error the server doesn't start, and the
        // file stays where it is.
        if (!error.IsDamaged) throw;
        BeginAnew(error);
    }
    LoadLevels();
    LoadWords();
    Engine::TextTree calendar = Engine::TextTree::Load(BesideProgram("Calendar.txt"));
    ReadCalendar(calendar);
    calendar.LogErrors();
    _memory = std::make_unique<Memory>();
    _listener = std::make_unique<HttpListener>(
        port, [this](WebRequest& request) { return Answer(request); },
        [this](WebRequest& request, const auto& line) { return Welcome(request, line); });
    // The listener keeps a reference to the registered routine, so that entry must outlive it.
    // Each run gets a Call of its own, with the time and the switches of that moment.
    for (const Routine& routine : Registered<Routine>::All())
        _listener->Every(routine.Seconds, [this, &routine] {
            Call call = NewCall();
            Engine::Guarded("a routine", [&] {
                routine.Run(call);
                DoAfterwards(call);
            });
        });
    _listener->Every(1, [this] { SendStrangersAway(); });
}

void Server::OpenData() {
    // The old database is closed before the new one opens. A Call made earlier still refers to the
    // old one and must not touch its Data any more.
    _data.reset();
    _data = std::make_unique<Database>(_folder.empty() ? ":memory:" : _folder + "/Server.db");
    // These run at each start, also on a file that is already full, so a script must bear that its
    // tables exist.
    for (const Tables& tables : Registered<Tables>::All()) _data->Execute(tables.Script);
    MoveNeighboursIn(*_data);
}

// What is damaged lies beside the new file from then on. The players' games bring their own progress back.
void Server::BeginAnew(const DatabaseError& damage) {
    _data.reset();
    const std::string file = _folder + "/Server.db";
    const std::string aside =
        file + ".damaged-" + std::to_string(std::chrono::system_clock::now().time_since_epoch().count());
    // SQLite keeps its log and its index beside the file. They move along under matching names,
    // Server.db-wal to Server.db.damaged-…-wal; left behind, they would be taken for the new
    // file's own.
    for (const char* part : {"", "-wal", "-shm"}) std::rename((file + part).c_str(), (aside + part).c_str());
    Log::Error(std::string(damage.what()) + ". The file is now " + aside + ", and the service begins anew.", "Server");
    OpenData();
}

Server::~Server() {
    _listener->Stop();  // nobody asks any more
    _memory->Forget();  // the lines in it belong to the listener
}

std::string Server::Address() const {
    return _listener->Address();
}

// Whoever passes other computers' requests on holds a lock on this file meanwhile.
bool Server::IsOpenToNetwork() const {
    if (_folder.empty()) return false;
    const int gate = open((_folder + "/Network").c_str(), O_RDONLY | O_CLOEXEC);
    // Without the file nobody passes requests on. If it can't be opened for another reason, the
    // server counts as open, which is the stricter answer.
    if (gate < 0) return errno != ENOENT;
    // The lock is only tried, without waiting: failing to get it means that somebody has it. If it
    // was free, closing the file gives it back at once.
    const bool isHeld = flock(gate, LOCK_EX | LOCK_NB) != 0;
    close(gate);
    return isHeld;
}

Call Server::NewCall() {
    Switches allowed = _allowed;
    // This is looked at for each Call, so test identities end as soon as the network is let in,
    // without a restart.
    if (allowed.TestIdentities) allowed.TestIdentities = !IsOpenToNetwork();
    return {*_data, *_memory, {}, Time ? Time.load() : std::time(nullptr), allowed};
}

// An unknown or outdated ticket is no error here: PlayerId stays empty, and the caller decides
// what that means.
void Server::Recognise(Call& call, const std::string& session) {
    if (session.empty()) return;
    // Only its digest is kept: a stolen table opens nothing.
    auto player = _data->First<std::string>("SELECT PlayerId FROM sessions WHERE Ticket = ? AND Created > ?",
                                            Engine::Sha256(session), call.Now - SessionLife);
    if (!player) return;
    call.PlayerId = *player;
    // Each use may prolong the session, but it is written once a day at most. A ticket used after
    // 23 hours stays as it is; after 25 hours its 30 days begin again.
    _data->Run("UPDATE sessions SET Created = ?1 WHERE Ticket = ?2 AND Created < ?1 - ?3", call.Now,
               Engine::Sha256(session), Day);
}

WebReply Server::Answer(WebRequest& request) {
    Call call = NewCall();
    try {
        // Places answer to every method and before any session is looked up, so their Call has no
        // PlayerId yet.
        for (const Place& place : Registered<Place>::All())
            if (request.Path.starts_with(place.Prefix)) return place.Answer(call, request);
        const Answering* operation = request.Method == "POST" ? FindOperation(request.Path) : nullptr;
        if (!operation) return {.Code = 404};
        // A body of exactly 65536 bytes still passes. The size is checked before the session costs
        // a look into the database.
        if (request.Body.size() > LargestQuestion) return {.Code = 413};
        Recognise(call, request.Session);
        if (operation->NeedsLogin && call.PlayerId.empty()) return {.Code = 401};
        return AnswerOperation(*operation, call, request);
    } catch (const DatabaseError& error) {
        Log::Error(request.Path + ": " + error.what(), "Server");
        // This request is still answered with 500; the next one meets the new database.
        if (error.IsDamaged) Engine::Guarded("beginning anew", [&] { BeginAnew(error); });
    } catch (const std::exception& error) {
        Log::Error(request.Path + ": " + error.what(), "Server");
    }
    return {.Code = 500};
}

bool Server::Welcome(WebRequest& request, const std::shared_ptr<WebLine>& line) {
    const auto& places = Registered<LinePlace>::All();
    auto place = std::ranges::find(places, request.Path, &LinePlace::Path);
    if (place == places.end()) return false;
    if (place->NeedsLogin) {
        _strangers.emplace_back(NewCall().Now, line);
        // The line owns this handler, so the handler holds the line only weakly: otherwise the two
        // would keep each other alive. The request is copied, since it is needed long after
        // Welcome has returned.
        line->Received = [this, place, request, caller = std::weak_ptr(line)](const std::string& session) mutable {
            LetIn(*place, request, session, caller.lock());
        };
        return true;
    }
    Call call = NewCall();
    bool isWelcome = false;
    Engine::Guarded("welcoming a caller", [&] { isWelcome = place->Welcome(call, request, line); });
    return isWelcome;
}
void Server::LetIn(const LinePlace& place, WebRequest& request, const std::string& session,
                   const std::shared_ptr<WebLine>& line) {
    // From here on the line is no stranger, and SendStrangersAway can't close it any more.
    std::erase_if(_strangers, [&](const auto& stranger) { return stranger.second.lock() == line; });
    line->Received = {};
    Call call = NewCall();
    bool isWelcome = false;
    Engine::Guarded("welcoming a caller", [&] {
        Recognise(call, session);
        // Without a player the place isn't even asked, so its Welcome can rely on PlayerId.
        isWelcome = !call.PlayerId.empty() && place.Welcome(call, request, line);
    });
    if (!isWelcome) line->Close();
}
void Server::SendStrangersAway() {
    const int64_t now = NewCall().Now;
    std::erase_if(_strangers, [now](const auto& stranger) {
        auto line = stranger.second.lock();
        // A line that came at second 100 is closed at 131, not at 130. Those that are gone already
        // are only struck off the list.
        const bool isOver = !line || now - stranger.first > LongestSilence;
        if (line && isOver) line->Close();
        return isOver;
    });
}

// All that an operation writes, or nothing of it. It writes once, however often the request comes.
WebReply Server::AnswerOperation(const Answering& operation, Call& call, const WebRequest& request) {
    try {
        // A repeated request ends here: neither the operation nor what it does afterwards runs
        // again.
        if (auto answer = RememberedAnswer(call, request)) return Envelope(200, *answer);
        Database::Transaction everything(*_data);
        std::string result = operation.Answer(call, request.Body);
        // Kept in the same transaction as the changes: if the server stopped between two separate
        // ones, the repeated request would change everything a second time.
        Remember(call, request, result);
        everything.Commit();
        DoAfterwards(call);
        return Envelope(200, result);
    } catch (const Refusal& refusal) {
        // A refusal leaves before Remember and Commit, so the same request is tried afresh next
        // time. Database errors pass on to Answer, which knows about damage.
        return Envelope(400, "null", refusal.what(), refusal.ErrorCode);
    } catch (const Engine::RecordError& mistake) {
        return Envelope(400, "null", mistake.what(), static_cast<int>(ServerErrorCodes::Unknown));
    }
}

}  // namespace GameServer
