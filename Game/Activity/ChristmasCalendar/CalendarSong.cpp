/*
 * Plays the Christmas track and, over it, one clip for each day claimed on either side of the
 * street. Play loads the clips, asks for the music and waits until it is heard, then starts the
 * claimed voices together in rounds as long as the first clip. The profile is asked anew in each
 * round, so a window opened meanwhile joins at the next one.
 */
#include "Game/Activity/ChristmasCalendar/CalendarSong.h"

#include <algorithm>

#include "Engine/Core/Frame.h"
#include "Engine/Data/Format.h"
#include "Game/Activity/ChristmasCalendar/ChristmasCalendarProfile.h"
#include "Game/Audio/BGMManager.h"
#include "Game/Audio/SEManager.h"
#include "Game/Common/Persistence/GameSave.h"
#include "Game/Common/Resource/AssetsManager.h"

namespace Game {

static bool IsMusicHeard() {
    Handle<BGMManager> music = BGMManager::Instance();
    return music->IsPlaying() && std::ranges::count(music->GetCurrentAudioNames(), "Christmas") > 0;
}

bool CalendarSong::HasVoice(int day) {
    Handle<ChristmasCalendarProfile> calendar = Profile<ChristmasCalendarProfile>();
    return std::ranges::count(calendar->LeftClaimedDays, day) + std::ranges::count(calendar->RightClaimedDays, day) > 0;
}

Task<> CalendarSong::Play() {
    if (!BGMManager::IsPlaced() || !SEManager::IsPlaced()) co_return;
    for (int day = 1; day <= Voices; ++day)
        _voices[static_cast<size_t>(day - 1)] = co_await AssetsManager::Instance().LoadAssetAsync<AudioClip>(
            Format("Assets/Game/ChristmasCalendar/Audio/Voice_{0}.wav", day));
    BGMSwitcher::FadeIn(Bgm::Christmas, 3);
    co_await While([] { return !IsMusicHeard(); });
    // Each start is reckoned from the one before, not from the moment of waking, so late frames
    // don't add up: with 20-second clips, rounds are due after 20, 40 and 60 seconds.
    for (double begin = Clock::UnscaledTime();;) {
        for (int day = 1; day <= Voices; ++day)
            if (const auto& voice = _voices[static_cast<size_t>(day - 1)]; voice && HasVoice(day) && IsMusicHeard())
                SEManager::Instance()->Play(voice, {.VolumeRate = 0.6f});  // fourteen together are loud
        // Without a first clip a round lasts one second, so the loop still waits.
        begin += _voices[0] ? _voices[0]->Seconds() : 1;
        co_await While([begin] { return Clock::UnscaledTime() < begin; });
    }
}

CalendarSong::~CalendarSong() {
    if (!SEManager::IsPlaced()) return;
    for (int day = 1; day <= Voices; ++day) SEManager::Instance()->FadeOut(Format("Voice_{0}", day), 0.5f);
}

}  // namespace Game
