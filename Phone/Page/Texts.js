// What the page says while the game can't speak for itself.
const Texts = {
    en: {
        again: 'Try again',
        play: 'Play',
        goodbye: 'See you soon!',
        trouble: 'Something went wrong. What was saved is safe.',
        noNetwork: 'Without a network the game can only start once it has been loaded.',
        NoModificationAllowedError: 'The game is open in another window. Please close it there.',
        QuotaExceededError: "This phone's storage is full. Please make some room, so that your progress can be kept.",
        SecurityError: "In a private window your progress can't be kept. Please open the game in an ordinary one.",
    },
    de: {
        again: 'Nochmal versuchen',
        play: 'Spielen',
        goodbye: 'Bis bald!',
        trouble: 'Etwas ist schiefgegangen. Was gespeichert war, ist sicher.',
        noNetwork: 'Ohne Netz startet das Spiel erst, wenn es einmal geladen wurde.',
        NoModificationAllowedError: 'Das Spiel ist in einem anderen Fenster offen. Bitte schließe es dort.',
        QuotaExceededError: 'Der Speicher dieses Geräts ist voll. Bitte schaffe Platz, damit dein Fortschritt erhalten bleibt.',
        SecurityError: 'In einem privaten Fenster bleibt dein Fortschritt nicht erhalten. Bitte öffne das Spiel in einem gewöhnlichen.',
    },
    zh: {
        again: '重试',
        play: '开始游戏',
        goodbye: '下次见！',
        trouble: '出了点问题。已保存的进度是安全的。',
        noNetwork: '游戏加载过一次后，才能在没有网络时启动。',
        NoModificationAllowedError: '游戏已在另一个窗口中打开，请先关闭那个窗口。',
        QuotaExceededError: '手机存储空间已满。请腾出一些空间，以便保存你的进度。',
        SecurityError: '在无痕窗口中无法保存进度，请在普通窗口中打开游戏。',
    },
}
export const texts = Texts[navigator.language.slice(0, 2)] ?? Texts.en
