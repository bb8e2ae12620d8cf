/*
 * Holds the messages and button labels of the trouble screen in several languages and picks the
 * set for the player. The texts are compiled in and don't come from the localization, because they
 * must be readable when the content is damaged. Now takes the language from the localization once
 * that has its texts, else from the game's settings, and looks it up in the table by name. A
 * language that isn't in the table gets the English set, so a caller always has something to show.
 */
#include "Game/Common/UI/TroubleTexts.h"

#include <algorithm>
#include <iterator>

#include "Game/Common/GameComponent/GameSetting/GameSettingProfile.h"
#include "Game/Common/Utilities/Localization.h"

namespace Game {

// English has to stay first, as Now falls back to All[0]; the order of the others is free.
// Language must be spelled exactly like the names that the localization and the settings give. The
// fields must follow the order in which the struct declares them, which C++ demands of designated
// initializers. Texts and behaviour belong together: Files promises that trying again fetches the
// files, which TroubleScreen::Ask does only when it offers no new game, while SaveLocked and
// SaveUnknown speak of a new game and so need mayBeginAnew.
static constexpr TroubleTexts All[] = {
    {.Language = "English",
     .Files = "The game can't start: its files are damaged or incomplete. With a network, trying again fetches them "
              "anew. If that doesn't help, please install the game again.",
     .SaveLocked = "Your progress is locked. Try again, or begin a new game: the old one stays on the device.",
     .SaveClosed = "Your progress is here, but the game is not allowed to read it.",
     .SaveUnknown = "Your progress holds something that the game doesn't understand. Try again after an update, or "
                    "begin a new game: the old one stays on the device.",
     .TryAgain = "Try again",
     .BeginAnew = "New game",
     .OneMoment = "One moment, please."},
    {.Language = "German",
     .Files = "Das Spiel kann nicht starten: Dateien fehlen oder sind beschädigt. Mit einer Verbindung holt ein neuer "
              "Versuch sie noch einmal. Hilft das nicht, installiere das Spiel bitte neu.",
     .SaveLocked = "Dein Spielstand ist gesperrt. Versuch es noch einmal oder beginne ein neues Spiel: Der alte Stand "
                   "bleibt auf dem Gerät.",
     .SaveClosed = "Dein Spielstand ist da, aber das Spiel darf ihn nicht lesen.",
     .SaveUnknown = "In deinem Spielstand steht etwas, das dieses Spiel nicht versteht. Versuch es nach einem Update "
                    "noch einmal oder beginne ein neues Spiel: Der alte Stand bleibt auf dem Gerät.",
     .TryAgain = "Nochmal",
     .BeginAnew = "Neues Spiel",
     .OneMoment = "Einen Moment, bitte."},
    {.Language = "French",
     .Files = "Le jeu ne peut pas démarrer : des fichiers manquent ou sont abîmés. Avec une connexion, un nouvel essai "
              "les télécharge à nouveau. Si cela ne suffit pas, réinstalle le jeu.",
     .SaveLocked = "Ta partie est verrouillée. Réessaie, ou commence une nouvelle partie : l'ancienne reste sur "
                   "l'appareil.",
     .SaveClosed = "Ta partie est bien là, mais le jeu n'a pas le droit de la lire.",
     .SaveUnknown = "Ta partie contient quelque chose que le jeu ne comprend pas. Réessaie après une mise à jour, ou "
                    "commence une nouvelle partie : l'ancienne reste sur l'appareil.",
     .TryAgain = "Réessayer",
     .BeginAnew = "Recommencer",
     .OneMoment = "Un instant, s'il te plaît."},
    {.Language = "Spanish",
     .Files = "El juego no puede empezar: faltan archivos o están dañados. Con conexión, al reintentarlo se descargan "
              "de nuevo. Si no sirve, vuelve a instalar el juego.",
     .SaveLocked = "Tu partida está bloqueada. Inténtalo otra vez o empieza una nueva: la anterior se queda en el "
                   "dispositivo.",
     .SaveClosed = "Tu partida está aquí, pero el juego no tiene permiso para leerla.",
     .SaveUnknown = "En tu partida hay algo que el juego no entiende. Inténtalo después de una actualización o empieza "
                    "una nueva: la anterior se queda en el dispositivo.",
     .TryAgain = "Reintentar",
     .BeginAnew = "Nueva partida",
     .OneMoment = "Un momento, por favor."},
    {.Language = "Italian",
     .Files = "Il gioco non può partire: mancano dei file o sono danneggiati. Con una connessione, riprovando si "
              "scaricano di nuovo. Se non basta, reinstalla il gioco.",
     .SaveLocked = "La tua partita è bloccata. Riprova, o comincia una nuova partita: quella vecchia resta sul "
                   "dispositivo.",
     .SaveClosed = "La tua partita c'è, ma il gioco non ha il permesso di leggerla.",
     .SaveUnknown = "Nella tua partita c'è qualcosa che il gioco non capisce. Riprova dopo un aggiornamento, o "
                    "comincia una nuova partita: quella vecchia resta sul dispositivo.",
     .TryAgain = "Riprova",
     .BeginAnew = "Nuova partita",
     .OneMoment = "Un momento, per favore."},
    {.Language = "Portuguese",
     .Files = "O jogo não consegue começar: há arquivos faltando ou danificados. Com conexão, tentar de novo baixa "
              "tudo outra vez. Se não adiantar, instale o jogo novamente.",
     .SaveLocked = "Seu progresso está bloqueado. Tente de novo ou comece um novo jogo: o antigo fica no aparelho.",
     .SaveClosed = "Seu progresso está aqui, mas o jogo não tem permissão para ler.",
     .SaveUnknown = "Há algo no seu progresso que o jogo não entende. Tente de novo depois de uma atualização ou "
                    "comece um novo jogo: o antigo fica no aparelho.",
     .TryAgain = "Tentar de novo",
     .BeginAnew = "Novo jogo",
     .OneMoment = "Um momento, por favor."},
    {.Language = "Japanese",
     .Files = "ゲームを始められません。ファイルが足りないか、こわれています。ネットにつないでもう一度試すと、"
              "新しく取り込みます。それでもだめなら、ゲームを入れ直してください。",
     .SaveLocked = "セーブデータがロックされています。もう一度試すか、新しく始めてください。"
                   "前のデータは端末に残ります。",
     .SaveClosed = "セーブデータはありますが、読み込む許可がありません。",
     .SaveUnknown = "セーブデータに、このゲームが読めないものがあります。アップデートのあとにもう一度試すか、"
                    "新しく始めてください。前のデータは端末に残ります。",
     .TryAgain = "もう一度",
     .BeginAnew = "新しく始める",
     .OneMoment = "少しお待ちください。"},
    {.Language = "Korean",
     .Files = "게임을 시작할 수 없어요. 파일이 없거나 손상됐어요. 인터넷에 연결하고 다시 시도하면 새로 받아 와요. "
              "그래도 안 되면 게임을 다시 설치해 주세요.",
     .SaveLocked = "저장된 게임이 잠겨 있어요. 다시 시도하거나 새로 시작해 주세요. 예전 기록은 기기에 남아요.",
     .SaveClosed = "저장된 게임이 있지만 읽을 권한이 없어요.",
     .SaveUnknown = "저장된 게임에 이 게임이 모르는 내용이 있어요. 업데이트 후 다시 시도하거나 새로 시작해 주세요. "
                    "예전 기록은 기기에 남아요.",
     .TryAgain = "다시 시도",
     .BeginAnew = "새 게임",
     .OneMoment = "잠시만 기다려 주세요."},
    {.Language = "Chinese",
     .Files = "游戏无法启动：文件缺失或已损坏。联网后再试一次会重新下载。如果还是不行，请重新安装游戏。",
     .SaveLocked = "你的进度被锁住了。再试一次，或开始新游戏：旧进度会留在设备上。",
     .SaveClosed = "你的进度还在，但游戏没有权限读取。",
     .SaveUnknown = "你的进度里有这个版本看不懂的内容。更新后再试一次，或开始新游戏：旧进度会留在设备上。",
     .TryAgain = "再试一次",
     .BeginAnew = "新游戏",
     .OneMoment = "请稍等。"},
    {.Language = "TraditionalChinese",
     .Files = "遊戲無法啟動：檔案缺少或已損壞。連上網路後再試一次會重新下載。如果還是不行，請重新安裝遊戲。",
     .SaveLocked = "你的進度被鎖住了。再試一次，或開始新遊戲：舊進度會留在裝置上。",
     .SaveClosed = "你的進度還在，但遊戲沒有權限讀取。",
     .SaveUnknown = "你的進度裡有這個版本看不懂的內容。更新後再試一次，或開始新遊戲：舊進度會留在裝置上。",
     .TryAgain = "再試一次",
     .BeginAnew = "新遊戲",
     .OneMoment = "請稍候。"},
};

// Looks the language up at each call and keeps nothing, so a change of language shows the next
// time. The reference points into the constant table and stays valid as long as the program runs,
// so Ask can hold it across its waits.
const TroubleTexts& TroubleTexts::Now() {
    // English serves only as a sign that the localization has its texts; it says nothing about the
    // language that the player uses.
    const bool isChosen = Localization::HasLanguage("English");  // with the texts came the player's choice
    // Only the chosen side is evaluated, so the settings are read just when the localization can't
    // answer yet. The result is a string of its own, which outlives the temporary
    // GameSettingProfile.
    const std::string language = isChosen ? Localization::CurrentLanguage() : GameSettingProfile().CurLanguage();
    // Whole names are compared, and upper and lower case count: "Chinese" doesn't find
    // "TraditionalChinese", and "german" finds nothing. The first match wins, so a second entry
    // for the same language would never be used.
    auto found = std::ranges::find(All, language, [](const TroubleTexts& texts) { return std::string_view(texts.Language); });
    // For "Dutch" the search runs to the end and the English set is returned; for "German" it is
    // the second entry.
    return found == std::end(All) ? All[0] : *found;
}

}  // namespace Game
