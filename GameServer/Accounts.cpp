// Who the players are, how they prove it, and the files that they keep here.
#include "Game/Backend/Accounts.h"

#include <algorithm>

#include "Engine/Data/Digest.h"
#include "GameServer/HttpListener.h"
#include "GameServer/Service.h"
#include "GameServer/Words.h"

namespace GameServer {
namespace {

// One identity leads to one player, as Kind and Token are the key together, but a player may have
// several. In files, Bytes is the finished content, Arriving an upload that isn't finalized yet,
// Pending the key of its address and Since the time it began. Sessions keep a hash of the ticket,
// not the ticket.
REGISTER(Tables{R"(
    CREATE TABLE IF NOT EXISTS players (
        Id TEXT PRIMARY KEY, DisplayName TEXT, AvatarUrl TEXT, AvatarFrame INTEGER, CountryCode TEXT, DressUps TEXT,
        MakeUps TEXT, PetId INTEGER, PetDressUps TEXT, Gems INTEGER, FashionCoins INTEGER, Network TEXT, Campaign TEXT,
        Created INTEGER);
    CREATE TABLE IF NOT EXISTS identities (
        Kind INTEGER, Token TEXT, PlayerId TEXT REFERENCES players, PRIMARY KEY (Kind, Token));
    CREATE TABLE IF NOT EXISTS sessions (Ticket TEXT PRIMARY KEY, PlayerId TEXT REFERENCES players, Created INTEGER);
    CREATE TABLE IF NOT EXISTS files (
        PlayerId TEXT REFERENCES players, Name TEXT, Bytes BLOB, Arriving BLOB, Pending TEXT, Since INTEGER,
        PRIMARY KEY (PlayerId, Name));
)"});

constexpr const char* EntityType = "title_player_account";
constexpr int64_t LongestUpload = 300;  // seconds until one that broke off is forgotten
// Counts names, finished or not. Replacing a file that has a row already is not held to it.
constexpr int MostFiles = 5;
// In bytes: 4 << 20 is 4194304.
constexpr size_t LargestFile = 4 << 20;

// Other services' identities can't be checked here, so this server vouches for a few of its own: "test:Rosa".
std::string Verify(const Call& call, IdentityKind kind, const std::string& token) {
    if (token.empty() || token.size() > 200) throw Refusal(ServerErrorCodes::Unknown, "this is no identity");
    // Only the hash reaches the table. The same token gives the same hash each time, so it can
    // still be looked up.
    if (kind == IdentityKind::Device) return Engine::Sha256(token);  // it is a password as well
    // OtherDevice is refused here even with test identities allowed: its token is a code, which
    // Login looks up by itself and Link can't take.
    if (!call.Allowed.TestIdentities || !token.starts_with("test:") || kind == IdentityKind::OtherDevice)
        throw Refusal(ServerErrorCodes::Unknown, "nobody vouches for this identity");
    // Cuts off the five characters of "test:", so "test:Rosa" is stored as "Rosa".
    return token.substr(5);
}

bool IsCountry(const std::string& code) {
    // The character is unsigned because isalpha is undefined for negative values, which bytes
    // beyond ASCII would be as plain char.
    return code.size() == 2 && std::ranges::all_of(code, [](unsigned char c) { return std::isalpha(c); });
}

// The codes by which players take their accounts along to other devices. So few digits are safe because they don't last
// and nobody can try many: after some wrong ones all codes end.
class DeviceCodes {
public:
    std::string Offer(const std::string& player, int64_t now) {
        // A player has one code at a time: a new one replaces his last. Expired codes of other
        // players go along with it.
        std::erase_if(_codes, [&](const Code& code) { return code.Player == player || code.End <= now; });
        // Mistakes are forgotten only when no code is left. Otherwise asking for a new code would
        // give fresh guesses at those still running.
        if (_codes.empty()) _mistakes = 0;
        std::string digits;
        do {
            digits.clear();
            for (unsigned char byte : Engine::RandomBytes(4 * Digits))
                if (byte < 250 && digits.size() < Digits) digits += static_cast<char>('0' + byte % 10);
        } while (digits.size() < Digits || std::ranges::count(_codes, digits, &Code::Text));
        _codes.push_back({digits, player, now + Life});
        return digits;
    }
    // Finds whose code this is. An expired code counts as a mistake just like an unknown one.
    std::optional<std::string> Player(const std::string& text, int64_t now) {
        auto code = std::ranges::find(_codes, text, &Code::Text);
        if (code != _codes.end() && code->End > now) return code->Player;
        // The count is shared by all who try. The fifth mistake ends the codes of all players; the
        // next Offer then finds none and starts counting from 0.
        if (++_mistakes >= MostMistakes) _codes.clear();
        return {};
    }

private:
    static constexpr size_t Digits = 6;
    static constexpr int64_t Life = 600;  // seconds
    static constexpr int MostMistakes = 5;
    struct Code {
        std::string Text, Player;
        int64_t End;
    };
    std::vector<Code> _codes;
    int _mistakes = 0;
};

REGISTER(Answers(AccountApi::OfferCode, [](Call& call, const ResultEmpty&) {
    return DeviceCode{call.Memory.Of<DeviceCodes>().Offer(call.PlayerId, call.Now)};
}));

// The player must exist, since the result of First is used unchecked. Login makes sure of it by
// finding or inserting him before.
AccountProfile ProfileOf(Call& call, const std::string& player) {
    auto profile =
        call.Data.First<AccountProfile>("SELECT DisplayName, AvatarUrl, CountryCode FROM players WHERE Id = ?", player);
    // The aliases matter: a row fills a record by column names, so they have to match the fields
    // of LinkedAccount. The token of kind 0 is held back and comes as an empty text.
    profile->LinkedAccounts = call.Data.Read<LinkedAccount>(
        "SELECT Kind AS Platform, CASE Kind WHEN 0 THEN '' ELSE Token END AS PlatformUserId FROM identities "
        "WHERE PlayerId = ? ORDER BY Kind",
        player);
    return *profile;
}

// Open to anybody, since the caller has no session yet. It finds the player by a device code or by
// an identity, creates him if that was asked for, and then opens a session.
REGISTER(AnswersAnybody(AccountApi::Login, [](Call& call, const LoginRequest& request) {
    const bool hasCode = request.Kind == IdentityKind::OtherDevice;
    std::string identity = hasCode ? "" : Verify(call, request.Kind, request.Token);
    auto player = hasCode ? call.Memory.Of<DeviceCodes>().Player(request.Token, call.Now)
                          : call.Data.First<std::string>("SELECT PlayerId FROM identities WHERE Kind = ? AND Token = ?",
                                                         request.Kind, identity);
    // NewlyCreated is settled here, before the block below fills in player.
    LoginResult result{.EntityType = EntityType, .NewlyCreated = !player};
    if (!player) {
        // A code only leads to an account that exists, so it never creates one, whatever
        // CreateAccount says.
        if (hasCode || !request.CreateAccount)
            throw Refusal(static_cast<int>(AccountErrorCodes::AccountNotFound), "there is no such account");
        player = Engine::ToHex(Engine::RandomBytes(8));
        // The player goes in before his identity, which refers to him: foreign keys are enforced.
        // A country code that isn't two letters is stored as an empty text and doesn't stop the
        // login.
        call.Data.Run("INSERT INTO players (Id, CountryCode, Created) VALUES (?, ?, ?)", *player,
                      IsCountry(request.CountryCode) ? request.CountryCode : "", call.Now);
        call.Data.Run("INSERT INTO identities VALUES (?, ?, ?)", request.Kind, identity, *player);
    }
    result.PlayerId = result.EntityId = *player;
    // 24 random bytes make 48 hex digits. The plain ticket goes out in this reply alone, and the
    // table gets its hash.
    result.SessionTicket = Engine::ToHex(Engine::RandomBytes(24));
    // Outdated sessions are swept out at each login, whoever they belong to.
    call.Data.Run("DELETE FROM sessions WHERE Created < ?", call.Now - SessionLife);
    call.Data.Run("INSERT INTO sessions VALUES (?, ?, ?)", Engine::Sha256(result.SessionTicket), *player, call.Now);
    result.Profile = ProfileOf(call, *player);
    return result;
}));

// Ties one more identity to the caller's account. If it belongs to another account, that is
// reported first, and only ForceLink moves it.
REGISTER(Answers(AccountApi::Link, [](Call& call, const LinkRequest& request) {
    std::string identity = Verify(call, request.Kind, request.Token);
    auto owner = call.Data.First<std::string>("SELECT PlayerId FROM identities WHERE Kind = ? AND Token = ?",
                                              request.Kind, identity);
    if (owner && *owner != call.PlayerId && !request.ForceLink)
        throw Refusal(static_cast<int>(AccountErrorCodes::LinkedToAnotherAccount), "it belongs to another account");
    // An account has one identity of each other service, and as many devices as the player owns.
    if (request.Kind != IdentityKind::Device)
        call.Data.Run("DELETE FROM identities WHERE PlayerId = ? AND Kind = ?", call.PlayerId, request.Kind);
    // Kind and Token are the primary key, so an identity that belonged to another account has its
    // row replaced. After a forced link it opens the caller's account and no longer the former
    // one.
    call.Data.Run("INSERT OR REPLACE INTO identities VALUES (?, ?, ?)", request.Kind, identity, call.PlayerId);
    return ResultEmpty();
}));

REGISTER(Answers(AccountApi::Unlink, [](Call& call, const UnlinkRequest& request) {
    // Unlinking removes all identities of that kind, so one of another kind must remain. A player
    // with two devices and nothing else is refused, because both devices would go.
    if (!call.Data.First<int>("SELECT 1 FROM identities WHERE PlayerId = ? AND Kind <> ?", call.PlayerId, request.Kind))
        throw Refusal(ServerErrorCodes::RequirementNotMet, "nothing else would open the account");
    call.Data.Run("DELETE FROM identities WHERE PlayerId = ? AND Kind = ?", call.PlayerId, request.Kind);
    return ResultEmpty();
}));

REGISTER(Answers(AccountApi::UpdateDisplayName, [](Call& call, const UpdateDisplayNameRequest& request) {
    // Bytes, not characters: at three bytes each in UTF-8, 33 characters fit.
    constexpr size_t LongestName = 100;  // bytes
    if (request.DisplayName.size() > LongestName) throw Refusal(ServerErrorCodes::RequirementNotMet, "nobody is called that");
    RefuseNoName(request.DisplayName);
    RefuseBadWords(request.DisplayName);
    call.Data.Run("UPDATE players SET DisplayName = ? WHERE Id = ?", request.DisplayName, call.PlayerId);
    return ResultEmpty();
}));
REGISTER(Answers(AccountApi::UpdateAvatarUrl, [](Call& call, const UpdateAvatarUrlRequest& request) {
    if (request.ImageUrl.size() > 500) throw Refusal(ServerErrorCodes::RequirementNotMet, "this is no address");
    call.Data.Run("UPDATE players SET AvatarUrl = ? WHERE Id = ?", request.ImageUrl, call.PlayerId);
    return ResultEmpty();
}));

// Files. One is uploaded in three steps, and until the last one the old one stays what it was.

void CheckOwner(const Call& call, const EntityRequest& request) {
    // Login hands out the player's id as the entity's id too, so the two can be compared directly.
    if (request.EntityId != call.PlayerId) throw Refusal(ServerErrorCodes::Unknown, "this belongs to somebody else");
}

// What the queries below need of a row. Each selects only some columns; the other fields keep
// their defaults, and so do those whose column is NULL. That is why a Pending of NULL reads as an
// empty text.
struct StoredFile {
    std::string Name, Pending, Bytes;
    int Size = 0;
    int64_t Since = 0;
    RECORD(StoredFile, Name, Pending, Bytes, Size, Since)
};

REGISTER(Answers(AccountApi::GetFiles, [](Call& call, const EntityRequest& request) {
    CheckOwner(call, request);
    GetFilesResult result;
    // A file whose first upload was never finalized has no Bytes and isn't listed. The cast makes
    // length count bytes: uploads are bound as text, for which it would count characters.
    for (const StoredFile& file : call.Data.Read<StoredFile>(
             "SELECT Name, length(CAST(Bytes AS BLOB)) AS Size FROM files WHERE PlayerId = ? AND Bytes IS NOT NULL",
             call.PlayerId)) {
        // The address is the key to the file: a new one for each listing, good for one session's synchronisation.
        std::string key = Engine::ToHex(Engine::RandomBytes(16));
        call.Data.Run("INSERT INTO downloads VALUES (?, ?, ?, ?)", key, call.PlayerId, file.Name, call.Now);
        result.Files.push_back({file.Name, "/saved/" + key, file.Size});
    }
    return result;
}));
REGISTER(Tables{
    "CREATE TABLE IF NOT EXISTS downloads (Key TEXT PRIMARY KEY, PlayerId TEXT, Name TEXT, Since INTEGER)"});

// The reference points into the request and is good only as long as that is.
const std::string& OnlyName(const FileUploadRequest& request) {
    if (request.FileNames.size() != 1 || request.FileNames[0].empty() || request.FileNames[0].size() > 100)
        throw Refusal(ServerErrorCodes::Unknown, "one file at a time");
    return request.FileNames[0];
}

// First step: reserves the name and gives out the address for the PUT. Content that was finalized
// earlier stays in Bytes and can still be downloaded.
REGISTER(Answers(AccountApi::InitiateFileUploads, [](Call& call, const FileUploadRequest& request) {
    CheckOwner(call, request);
    const std::string& name = OnlyName(request);
    auto stored = call.Data.First<StoredFile>("SELECT Pending, Since FROM files WHERE PlayerId = ? AND Name = ?",
                                              call.PlayerId, name);
    // An upload begun at 1000 blocks another one until 1299. From 1300 on it counts as broken off
    // and may be replaced.
    if (stored && !stored->Pending.empty() && stored->Since + LongestUpload > call.Now)
        throw Refusal(static_cast<int>(AccountErrorCodes::EntityFileOperationPending), "another upload is on its way");
    if (!stored && call.Data.First<int>("SELECT count(*) FROM files WHERE PlayerId = ?", call.PlayerId) >= MostFiles)
        throw Refusal(ServerErrorCodes::RequirementNotMet, "there are enough files");
    std::string key = Engine::ToHex(Engine::RandomBytes(16));
    // On a conflict the new key replaces the old, so the address of the earlier upload stops
    // working, and what had arrived by it is dropped. The numbered question marks let ?3 and ?4
    // stand twice while four values are bound.
    call.Data.Run(
        "INSERT INTO files (PlayerId, Name, Pending, Since) VALUES (?1, ?2, ?3, ?4) "
        "ON CONFLICT DO UPDATE SET Pending = ?3, Since = ?4, Arriving = NULL",
        call.PlayerId, name, key, call.Now);
    return InitiateFileUploadsResult{{{name, "/saved/" + key}}};
}));
// Last step: puts the uploaded content in the place of the old. The right sides of an UPDATE see
// the row as it was, so Arriving can be copied and cleared in one statement. No changed row means
// that no PUT came before, and the call is refused.
REGISTER(Answers(AccountApi::FinalizeFileUploads, [](Call& call, const FileUploadRequest& request) {
    CheckOwner(call, request);
    if (!call.Data.Run("UPDATE files SET Bytes = Arriving, Arriving = NULL, Pending = NULL "
                       "WHERE PlayerId = ? AND Name = ? AND Arriving IS NOT NULL",
                       call.PlayerId, OnlyName(request)))
        throw Refusal(ServerErrorCodes::Unknown, "nothing has arrived");
    return ResultEmpty();
}));
// Clearing Pending makes the upload's address useless, and Bytes stays as it was. With nothing to
// abort it succeeds as well.
REGISTER(Answers(AccountApi::AbortFileUploads, [](Call& call, const FileUploadRequest& request) {
    CheckOwner(call, request);
    call.Data.Run("UPDATE files SET Pending = NULL, Arriving = NULL WHERE PlayerId = ? AND Name = ?", call.PlayerId,
                  OnlyName(request));
    return ResultEmpty();
}));

// Second step of an upload, and the download. A PUT looks its key up among the pending uploads,
// other methods among the listed downloads, so the key of one doesn't work for the other.
REGISTER(Place{
    "/saved/", [](Call& call, WebRequest& request) -> WebReply {
        constexpr int64_t DownloadLife = 600;
        // Skips the seven characters of "/saved/".
        std::string key = request.Path.substr(7);
        if (request.Method == "PUT" && request.Body.size() > LargestFile) return {.Code = 413};
        // Until the upload is finalized, a second PUT to the same address replaces what the first
        // one brought. An unknown or finished key changes no row and gives 404.
        if (request.Method == "PUT")
            return {.Code = call.Data.Run("UPDATE files SET Arriving = ? WHERE Pending = ?", request.Body, key) ? 200
                                                                                                                : 404};
        // Takes the content as it is now, even if it was replaced after the listing. A key isn't
        // used up by a download but works for 600 seconds. Since needs its table's name because
        // both tables have such a column.
        auto file = call.Data.First<StoredFile>(
            "SELECT Bytes FROM files JOIN downloads USING (PlayerId, Name) WHERE Key = ? AND downloads.Since > ?", key,
            call.Now - DownloadLife);
        call.Data.Run("DELETE FROM downloads WHERE Since <= ?", call.Now - DownloadLife);
        if (!file) return {.Code = 404};
        return {.Body = std::move(file->Bytes), .Type = "application/octet-stream"};
    }});

}  // namespace
}  // namespace GameServer
