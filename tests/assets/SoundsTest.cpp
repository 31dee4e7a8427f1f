// Which sounds start when, how loud they are, and how one piece of music follows another.

#include <gtest/gtest.h>

#include "../Project.h"
#include "Shelf.h"
#include "assets/AudioManager.h"
#include "assets/BGMPlayer.h"
#include "assets/UISoundPlayer.h"
#include "engine/AudioSource.h"
#include "engine/Mixer.h"
#include "model/BGMTrack.h"
#include "model/BattleSFX.h"

namespace sorvane {
namespace {

// The file list is part of the expectations: StartGame, Battle_2, Battle_3 and a plain Sword have
// no file, while four HomeOffice pieces give the random choice something to choose from.
// NextFrame() reads UISoundPlayer::Instance unchecked, so the players must exist first.
struct Concert : Shelf {
    Concert()
        : Shelf({"sounds/Audio/UISound/GeneralButton.wav", "sounds/Audio/UISound/Confirm.wav", "sounds/Audio/UISound/Gacha.wav",
                 "sounds/Audio/BattleSFX/Sword1.wav", "sounds/Audio/BattleSFX/Sword2.wav", "bundles/bgm/Audio/BGM/Adventure.wav",
                 "bundles/bgm/Audio/BGM/Battle_1.wav", "bundles/bgm/Audio/BGM/HomeOffice_1.wav", "bundles/bgm/Audio/BGM/HomeOffice_2.wav",
                 "bundles/bgm/Audio/BGM/HomeOffice_3.wav", "bundles/bgm/Audio/BGM/HomeOffice_4.wav"}) {
        Assets.Add<AudioManager>();
        Tenths(1);
    }

    // What started in the next frame, by name.
    std::string NextFrame() {
        // Lists the sources that play at this moment, each with its clip and mixer group. The
        // pointer is part of the pair, so the same clip on a second source counts as new; a source
        // that restarts a clip it is still playing does not.
        const auto playing = [] {
            std::vector<std::pair<AudioSource*, std::string>> list;
            for (const auto& behaviour : UISoundPlayer::Instance->Object().Behaviours())
                if (auto* source = dynamic_cast<AudioSource*>(behaviour.get()); source && source->IsPlaying())
                    list.emplace_back(source, source->Clip()->Name() + "/" + source->Group());
            return list;
        };
        const auto before = playing();
        Engine.Advance(0.01f);
        std::string started;
        // Names come in the order of the behaviours, not of the requests, and each ends with a
        // blank; hence the blank at the end of the expected texts.
        for (const auto& entry : playing())
            if (std::find(before.begin(), before.end(), entry) == before.end()) started += entry.second + " ";
        return started;
    }
    // The music and its volume.
    std::string Music() {
        const std::vector<AudioSource*> tracks = BGMPlayer::GetActiveTracks();
        if (tracks.empty()) return "silence";
        return tracks[0]->Clip()->Name() + " " + std::to_string(static_cast<int>(tracks[0]->Volume() * 100 + 0.5f));
    }
};

TEST(Sounds, OneOfEachKindStartsAFrame) {
    Concert concert;
    UISoundPlayer::Play(UISound::None);
    UISoundPlayer::Play(UISound::Confirm);
    UISoundPlayer::Play(UISound::StartGame);  // has no sound here
    UISoundPlayer::Play(UISound::Gacha);
    UISoundPlayer::PlayBattleSFX(BattleSFX::None);
    UISoundPlayer::PlayBattleSFX(BattleSFX::Sword1);
    // One interface sound and one battle sound may start in the same frame; further interface
    // sounds wait. After Confirm comes a frame without a start, then Gacha, and last
    // GeneralButton, which no call here names.
    EXPECT_EQ(concert.NextFrame(), "Confirm/UISound Sword1/SFX ");
    EXPECT_EQ(concert.NextFrame(), "");
    EXPECT_EQ(concert.NextFrame(), "Gacha/UISound ");
    EXPECT_EQ(concert.NextFrame(), "GeneralButton/UISound ");
    EXPECT_EQ(concert.NextFrame(), "");
}

TEST(Sounds, TwoEqualOnesAtOnceAreOne) {
    Concert concert;
    for (int i = 0; i < 2; ++i) UISoundPlayer::Play(UISound::Confirm);
    EXPECT_EQ(concert.NextFrame(), "Confirm/UISound ");
    // An empty second frame shows that the duplicate was dropped and not merely put off.
    EXPECT_EQ(concert.NextFrame(), "");
    concert.Tenths(1);
    UISoundPlayer::Play(UISound::Confirm);
    EXPECT_EQ(concert.NextFrame(), "Confirm/UISound ") << "a later tap is heard";
}

TEST(Sounds, AWeaponHasTwoVariants) {
    Concert concert;
    std::string heard;
    for (int i = 0; i < 40; ++i) {
        UISoundPlayer::PlayBattleSFX(BattleSFX::Sword);
        heard += concert.NextFrame();
        // Six tenths let the clip run out, as the piece that is played once in the music test
        // does. NextFrame() would miss a variant that starts again on a source still playing it.
        concert.Tenths(6);
    }
    EXPECT_NE(heard.find("Sword1"), heard.npos);
    EXPECT_NE(heard.find("Sword2"), heard.npos);
    EXPECT_FALSE(concert.TakeLog("not found"));
}

TEST(Sounds, VolumesFollowTheLevels) {
    Concert concert;
    // Levels are held between 0 and 1, so -3 acts like 0 and 7 like 1. Silence is -80 for each
    // group; above it UISound and BGM lie five below SFX, as with 0.5, which gives 0 and -5.
    const struct {
        float Level, Sfx, UI, Bgm;
    } cases[] = {{0, -80, -80, -80}, {-3, -80, -80, -80}, {0.5f, 0, -5, -5}, {1, 10, 5, 5}, {7, 10, 5, 5}};
    for (const auto& test : cases) {
        AudioManager::SetVolumeSFX(test.Level);
        AudioManager::SetVolumeBGM(test.Level);
        EXPECT_NEAR(concert.Engine.Mixer.Volume("SFX"), test.Sfx, 0.1f);
        EXPECT_NEAR(concert.Engine.Mixer.Volume("UISound"), test.UI, 0.1f);
        EXPECT_NEAR(concert.Engine.Mixer.Volume("BGM"), test.Bgm, 0.1f);
    }
    // Writes the setting without SetVolumeBGM(): after the pause the mixer is expected to follow
    // the settings. SFX therefore returns to 0, the value of level 0.5, and not to the 10 that the
    // loop ended with.
    concert.Engine.Settings.Set("Vol_BGM", 1.0f);
    AudioManager::PauseGameAudio();
    AudioManager::ResumeGameAudio();
    EXPECT_NEAR(concert.Engine.Mixer.Volume("BGM"), 5, 0.1f);
    EXPECT_NEAR(concert.Engine.Mixer.Volume("SFX"), 0, 0.1f);
}

TEST(Music, FadesFromTrackToTrack) {
    Concert concert;
    BGMPlayer::PlayBGMTrack(BGMTrack::Adventure, true, false);
    BGMPlayer::PlayBGMTrack(BGMTrack::Battle_1, true, false);
    concert.Tenths(2);
    EXPECT_EQ(concert.Music(), "Battle_1 100") << "of two requests while the bundle is read, the last one counts";

    // The fade takes two seconds out and two in: after one second the old piece is at half, after
    // 2.1 the new one leads, after 3.1 it is near half. The tolerance of 0.06 covers the odd
    // tenth.
    BGMPlayer::PlayBGMTrack(BGMTrack::Adventure, true, true);
    concert.Tenths(10);
    EXPECT_EQ(concert.Music(), "Battle_1 50");
    concert.Tenths(11);
    EXPECT_EQ(concert.Music().substr(0, 9), "Adventure");
    concert.Tenths(10);
    EXPECT_NEAR(BGMPlayer::GetActiveTracks().at(0)->Volume(), 0.5f, 0.06f);
    concert.Tenths(30);
    EXPECT_EQ(concert.Music(), "Adventure 100");

    BGMPlayer::PlayBGMTrack(BGMTrack{999}, true, true);
    concert.Tenths(30);
    EXPECT_EQ(concert.Music(), "silence");
    BGMPlayer::PlayBGMTrack(BGMTrack::Battle_1, false, false);
    EXPECT_EQ(concert.Music(), "Battle_1 100");
    concert.Tenths(6);
    EXPECT_EQ(concert.Music(), "silence") << "played once";
}

TEST(Music, APieceThatPlaysOrComesGoesOn) {
    Concert concert;
    BGMPlayer::RandomHomeTrack();
    concert.Tenths(30);
    const std::string home = concert.Music();
    BGMPlayer::PlayBGMTrack(BGMTrack::Adventure, true, true);  // to the map
    concert.Tenths(10);
    // The home piece is half faded out here. Asking for home again must bring back that piece
    // instead of drawing another; the comparison with home covers both name and volume.
    BGMPlayer::RandomHomeTrack();  // and home again
    concert.Tenths(30);
    EXPECT_EQ(concert.Music(), home);

    BGMPlayer::PlayBGMTrack(BGMTrack::Adventure, true, true);
    concert.Tenths(50);
    BGMPlayer::PlayBGMTrack(BGMTrack::Adventure, true, true);  // a page over the map has closed
    for (int i = 0; i < 30; ++i, concert.Tenths(1)) ASSERT_EQ(concert.Music(), "Adventure 100");
}

TEST(Music, WhatIsMissingIsSilent) {
    Concert concert;
    for (const BGMTrack track : {BGMTrack::Battle_2, BGMTrack::Battle_3, BGMTrack::Battle_2}) BGMPlayer::PlayBGMTrack(track, true, true);
    concert.Tenths(2);
    EXPECT_EQ(concert.Music(), "silence");
}

TEST(Music, HomeKeepsItsTrackForThreeMinutes) {
    Concert concert;
    concert.Engine.Random = UnseededRandom(3);
    BGMPlayer::RandomHomeTrack();
    concert.Tenths(30);
    const std::string first = concert.Music();
    EXPECT_EQ(first.substr(0, 10), "HomeOffice");
    concert.Engine.Advance(100);
    BGMPlayer::RandomHomeTrack();
    concert.Tenths(5);
    EXPECT_EQ(concert.Music(), first);
    // The piece has now played for 3 + 100 + 0.5 + 100 seconds, which is past the three minutes;
    // at the question before, it had played for 103.
    concert.Engine.Advance(100);
    BGMPlayer::RandomHomeTrack();
    concert.Tenths(5);
    EXPECT_NE(concert.Music(), first);
}

// Lists the ids that have no sound. A weapon's own value, and `Skill`, stand for their variants.
TEST(Sounds, EveryIdHasOne) {
    World world({.Content = InProject("content")});
    std::string missing;
    const auto look = [&missing](const std::string& name, const Ref<AudioClip>& clip) {
        if (!clip) missing += name + " ";
    };
    for (const UISound sound : ValuesOf<UISound>())
        if (sound != UISound::None) look(Name(sound), world.Engine.Resources.LoadSound("Audio/UISound/" + Name(sound)));
    // Multiples of 100 are skipped as a weapon's own values: 300 would be left out, 301 is looked
    // up. HitCrit is looked up whatever its value is.
    for (const BattleSFX sound : ValuesOf<BattleSFX>())
        if (static_cast<int>(sound) % 100 != 0 || sound == BattleSFX::HitCrit)
            look(Name(sound), world.Engine.Resources.LoadSound("Audio/BattleSFX/" + Name(sound)));
    world.Engine.Resources.LoadBundle("bgm", [&](Ref<AssetBundle> bundle) {
        for (const BGMTrack track : ValuesOf<BGMTrack>()) look(Name(track), bundle ? bundle->LoadSound(Name(track)) : nullptr);
        // Shows that the callback ran; otherwise a bundle that does not answer would look
        // complete. A null bundle lists each track as missing.
        missing += "end";
    });
    world.Tenths(2);
    EXPECT_EQ(missing, "end");
}

TEST(Sounds, WithoutPlayersAllIsSilent) {
    const World world;
    UISoundPlayer::Play(UISound::Confirm);
    UISoundPlayer::PlayBattleSFX(BattleSFX::Sword);
    UISoundPlayer::ClearBattleSounds();
    BGMPlayer::PlayBGMTrack(BGMTrack::Adventure, true, true);
    BGMPlayer::RandomHomeTrack();
    EXPECT_FALSE(BGMPlayer::IsAnyTrackPlaying());
}

}  // namespace
}  // namespace sorvane
