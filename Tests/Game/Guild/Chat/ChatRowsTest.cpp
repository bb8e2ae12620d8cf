/*
 * Checks two static helpers of the chat's rows without opening a window. One shortens a sender's
 * name to the width of its field, the other finds the picture for an emoji's name.
 */
#include <gtest/gtest.h>

#include "Game/Guild/Chat/GuildChatRows.h"
#include "Game/Guild/EmojiConfig.h"
#include "Tests/Game/EconomyWorld.h"

namespace Game {
namespace {

class ChatRows : public EconomyWorld {};

TEST_F(ChatRows, LongNamesAreCutToTheirField) {
    EXPECT_EQ(GuildChatPlayerMessage::FittingName("Maximiliane K", 250), "Maximilia...");
    EXPECT_EQ(GuildChatPlayerMessage::FittingName("Ten German", 250), "Ten German");
    // These letters take two bytes each in UTF-8, so the cut has to fall between letters and not
    // between bytes: nine of twelve stay whole.
    EXPECT_EQ(GuildChatPlayerMessage::FittingName("ÄÖÜÄÖÜÄÖÜÄÖÜ", 250), "ÄÖÜÄÖÜÄÖÜ...");
    // Not even one letter fits into 10, so the dots stand alone.
    EXPECT_EQ(GuildChatPlayerMessage::FittingName("Ann", 10), "...");
}

TEST_F(ChatRows, WhatAnotherGameSendsHasAPictureToo) {
    Use<EmojiConfig>("5700001 Group=Default Unlock=1");
    EXPECT_EQ(GuildChatEmoji::PictureOf("icon_5700001"), "ui://GuildChatExtendPackage/icon_5700001");
    // An id that isn't configured, no digits, an empty name, a number too large for 64 bits, and 2
    // to the power of 32 plus 1, which would turn into 1 if it were cut to 32 bits. Each gets the
    // same substitute picture.
    for (const char* unknown : {"icon_5700099", "icon_", "", "icon_99999999999999999999", "icon_4294967297"})
        EXPECT_EQ(GuildChatEmoji::PictureOf(unknown), "ui://GuildChatExtendPackage/icon_5500000") << unknown;
}

}  // namespace
}  // namespace Game
