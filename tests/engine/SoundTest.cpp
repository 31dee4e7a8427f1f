// What plays and for how long, with and without a sound device, and what is heard of it.

#include <SDL.h>
#include <fcntl.h>
#include <gtest/gtest.h>
#include <sys/stat.h>
#include <unistd.h>

#include <chrono>
#include <cmath>
#include <csignal>
#include <thread>

#include "../Project.h"
#include "Samples.h"
#include "World.h"
#include "engine/AudioSource.h"
#include "engine/Mixer.h"
#include "engine/Window.h"

namespace sorvane {
namespace {

// A source with a clip of half a second.
struct Band : World {
    // Held by pointer so that a case can unload the clip while it plays.
    std::unique_ptr<AudioClip> Clip = std::make_unique<AudioClip>("half", WavOf(0.5f, 0.5f));
    SceneObject& Object = SceneObject::Create("Music");
    AudioSource& Source = Object.Add<AudioSource>();
    std::string Heard;

    // The World is a base and so is complete before the members above create their objects in its
    // scene.
    explicit Band(bool device) : World({.Sound = device}) { Source.SetClip(Clip.get()); }
};

using Act = void (*)(Band&);

void Play(Band& band) { band.Source.Play(); }
void Stop(Band& band) { band.Source.Stop(); }
// Fills the place of an act, so the loop can call every entry without a test for null.
void Nothing(Band&) {}

// Every case runs with each kind of device against the same pattern, so playing time must come
// from the engine's clock and not from the sound hardware.
TEST(Sound, PlaysForItsTime) {
    // The start comes at 0, the act at 2 tenths of a second. "x" for every tenth after which it plays.
    const struct {
        const char* Name;
        // Then runs before the third tick, so the first two letters of the pattern show Start
        // alone.
        Act Start, Then;
        // Looked at after each tick: half a second gives four "x", since the fifth tick reaches
        // the end. At pitch 2.5 it lasts 0.5 / 2.5 = 0.2 seconds, which leaves one. Played again
        // at 0.2 it ends at 0.7, which makes six.
        const char* Playing;
    } cases[] = {
        {"once", Play, Nothing, "xxxx......"},
        {"without a clip", [](Band& band) { band.Source.SetClip(nullptr), band.Source.Play(); }, Nothing, ".........."},
        {"in a loop", [](Band& band) { band.Source.SetLoop(true), band.Source.Play(); }, Nothing, "xxxxxxxxxx"},
        {"at double pitch", [](Band& band) { band.Source.SetPitch(2.5f), band.Source.Play(); }, Nothing, "x........."},
        {"stopped", Play, Stop, "xx........"},
        {"from the beginning again", Play, Play, "xxxxxx...."},
        {"hidden", Play, [](Band& band) { band.Object.SetShown(false); }, "xxxx......"},
        {"unloaded", Play, [](Band& band) { band.Clip.reset(); }, "xx........"},
        {"another clip waits to be played", Play, [](Band& band) { band.Source.SetClip(band.Clip.get()); }, "xx........"},
        {"the application is away", Play, [](Band& band) { band.Engine.SetPaused(true); }, "xxxxxxxxxx"},
        {"the application was away", Play,
         [](Band& band) {
             band.Engine.SetPaused(true);
             // Two seconds, four times the clip. If time counted while paused, nothing would be
             // left to play; as it is, the remaining 0.3 seconds follow afterwards.
             band.Tenths(20);
             band.Engine.SetPaused(false);
         },
         "xxxx......"},
    };
    // The first name is never opened, as no sound is asked for; the last is no driver at all, so
    // opening the device fails.
    const std::pair<const char*, bool> devices[] = {{"not asked for", false}, {"dummy", true}, {"nonesuch", true}};
    for (const auto& [driver, isWanted] : devices)
        for (const auto& test : cases) {
            SCOPED_TRACE(std::string(test.Name) + ", sound device " + driver);
            // Has to precede the Band, whose World opens the device.
            setenv("SDL_AUDIODRIVER", driver, true);
            Band band(isWanted);
            // A device that cannot be opened costs one log line and nothing else. The std::string
            // makes this a comparison of text, not of pointers.
            EXPECT_EQ(band.Logged.size(), driver == std::string("nonesuch") ? 1u : 0u);
            test.Start(band);
            std::string playing;
            for (int i = 0; i < 10; ++i) {
                if (i == 2) test.Then(band);
                band.Tenths(1);
                playing += band.Source.IsPlaying() ? 'x' : '.';
            }
            EXPECT_EQ(playing, test.Playing);
        }
}

// A report comes one frame after the first tick that finds the source silent: the keeper, which
// never played, in frame 2, and the music, which ends with the fifth tick, in frame 6.
TEST(Sound, ReportsItsEnd) {
    Band band(false);
    SceneObject& screen = SceneObject::Create("Screen");
    AudioSource& keeper = screen.Add<AudioSource>();
    const auto report = [&band](AudioSource& source) {
        // The "!" would betray a report that comes while the source still plays.
        band.Heard += source.Object().Name() + std::to_string(band.Engine.Frame()) + (source.IsPlaying() ? "!" : " ");
    };
    AudioSource& gone = SceneObject::Create("Gone").Add<AudioSource>();
    CustomExtension::SetAudioCallback(keeper, keeper, report);  // silent from the start
    CustomExtension::SetAudioCallback(keeper, band.Source, report);
    CustomExtension::SetAudioCallback(keeper, gone, report);
    band.Source.Play();
    // This source is silent as well and would be reported like the keeper; destroyed before the
    // first frame, it must not be, though the keeper lives on.
    gone.Object().Destroy();
    band.Tenths(10);
    EXPECT_EQ(band.Heard, "Screen2 Music6 ");
}

TEST(Sound, CopiesAreSilent) {
    Band band(false);
    band.Source.SetLoop(true);
    band.Source.SetGroup("Effects");
    band.Source.Play();
    // Copied under the same parent while the original plays: clip and group go along, the playing
    // does not.
    AudioSource& copy = *band.Object.Copy(*band.Object.Parent()).Get<AudioSource>();
    EXPECT_FALSE(copy.IsPlaying());
    EXPECT_EQ(copy.Clip(), band.Clip.get());
    EXPECT_EQ(copy.Group(), "Effects");
    // Must not reach the original, as it would if both shared one playing sound.
    copy.Stop();
    EXPECT_TRUE(band.Source.IsPlaying());
}

TEST(Sound, DamagedFilesAreNoSounds) {
    const std::string tone = ReadFile(InProject("tests/engine/files/tone.ogg")).value(), wav = WavOf(0.1f, 1);
    // Shows that the whole file loads, so that the failures below come from the damage.
    EXPECT_NEAR(AudioClip("tone", tone).Length(), 0.5f, 0.001f);
    // Nothing, a bare signature, a file cut in its middle, a WAV cut inside its header (the RIFF
    // and format chunks alone take 36 bytes) and a foreign format.
    for (const std::string& bytes : {std::string(), std::string("OggS"), tone.substr(0, 1000), wav.substr(0, 30), std::string("ID3 music")})
        EXPECT_THROW(AudioClip("", bytes), std::runtime_error);
}

// What the speakers get, both ears in turn, from the first sound on.
std::vector<float> Record(AudioClip& clip, const std::function<void(AudioSource&)>& play) {
    const SampleFolder folder;
    // The disk driver creates its file but not the folder for it.
    std::filesystem::create_directories(folder.Root);
    const std::filesystem::path file = folder.Root / "heard.raw";
    setenv("SDL_AUDIODRIVER", "disk", true);
    setenv("SDL_DISKAUDIOFILE", file.c_str(), true);
    // A pause of one millisecond between buffers, so that a second of sound is written much faster
    // than it would be played.
    setenv("SDL_DISKAUDIODELAY", "1", true);
    SDL_LogSetOutputFunction([](void*, int, SDL_LogPriority, const char*) {}, nullptr);
    {
        // Lives in an inner block because its end closes the device; only then is the file
        // complete and can be read.
        World world({.Sound = true});
        AudioSource& source = SceneObject::Create("Source").Add<AudioSource>();
        source.SetClip(&clip);
        play(source);
        // A frame is two floats, 8 bytes, so a second takes 352800 bytes and a buffer of 1024
        // frames 8192.
        constexpr uintmax_t second = 44100 * 8, buffer = 1024 * 8;  // the first ones may still be silent
        // Counted from what is already written when play returns, as that may all be silence from
        // before the start.
        const uintmax_t enough = std::filesystem::file_size(file) + second + 4 * buffer;
        // Gives up after 5000 waits, so a device that stalls leads to a failed comparison and not
        // to a test that hangs. The engine gets no frames meanwhile; the sound has to go on
        // without them.
        for (int i = 0; i < 5000 && std::filesystem::file_size(file) < enough; ++i)
            std::this_thread::sleep_for(std::chrono::milliseconds(1));
    }
    const std::string bytes = ReadFile(file).value();
    std::vector<float> heard(bytes.size() / 4);
    // Copied, because the bytes of a string need not be aligned for floats.
    std::memcpy(heard.data(), bytes.data(), heard.size() * 4);
    // Moves on by pairs, which keeps the left ear at even places. A recording of pure silence ends
    // up empty.
    size_t first = 0;
    while (first + 1 < heard.size() && heard[first] == 0 && heard[first + 1] == 0) first += 2;
    heard.erase(heard.begin(), heard.begin() + static_cast<std::ptrdiff_t>(first));
    return heard;
}

struct Hearing {
    float Left = 0, Right = 0;  // the loudest
    int Length = 0;             // thousandths of a second
};
// Length goes by the last pair that is not silent, so pauses in between count too. For 0.2 seconds
// that is frame 8819: 8819 * 1000 / 44100 gives 199, plus 1 makes 200. Silence leaves 0.
Hearing Listen(const std::vector<float>& heard) {
    Hearing hearing;
    for (size_t i = 0; i + 1 < heard.size(); i += 2) {
        hearing.Left = std::max(hearing.Left, std::abs(heard[i]));
        hearing.Right = std::max(hearing.Right, std::abs(heard[i + 1]));
        if (heard[i] != 0 || heard[i + 1] != 0) hearing.Length = static_cast<int>(i / 2 * 1000 / 44100 + 1);
    }
    return hearing;
}

TEST(Sound, IsHeardAsLoudAsItsGroup) {
    // Call it only inside the callback of Record, where the engine whose mixer it sets exists. It
    // returns the name so that setting the volume and joining the group are one step.
    const auto group = [](float decibels) {
        TheEngine().Mixer.SetVolume("Music", decibels);
        return "Music";
    };
    const struct {
        const char* Name;
        // The clip peaks at 0.25, and -6.0206 decibels halve that; a source volume of 0.5 halves
        // it again to 0.0625. 20 decibels are ten times as loud, 2.5, and are cut to 1. Pan 0.5
        // takes half from the left ear and leaves the right as it is.
        float Decibels, Volume, Pan, Pitch;
        float Left, Right;
        // At -80 decibels the sound must be exactly zero: a mere factor of 0.0001 would pass as
        // loudness but still be 200 long.
        int Length;
    } cases[] = {
        {"as it is", 0, 1, 0, 1, 0.25f, 0.25f, 200},
        {"half as loud", -6.0206f, 1, 0, 1, 0.125f, 0.125f, 200},
        {"raised", 6.0206f, 1, 0, 1, 0.5f, 0.5f, 200},
        {"never beyond what speakers take", 20, 1, 0, 1, 1, 1, 200},
        {"silent group", -80, 1, 0, 1, 0, 0, 0},
        {"source and group", -6.0206f, 0.5f, 0, 1, 0.0625f, 0.0625f, 200},
        {"to the right", 0, 1, 0.5f, 1, 0.125f, 0.25f, 200},
        {"higher and shorter", 0, 1, 0, 2, 0.25f, 0.25f, 100},
    };
    AudioClip clip("tone", WavOf(0.2f, 0.25f, 22050));
    for (const auto& test : cases) {
        SCOPED_TRACE(test.Name);
        const Hearing hearing = Listen(Record(clip, [&](AudioSource& source) {
            source.SetGroup(group(test.Decibels));
            source.SetVolume(test.Volume);
            source.SetPan(test.Pan);
            source.SetPitch(test.Pitch);
            source.Play();
        }));
        EXPECT_NEAR(hearing.Left, test.Left, 0.001f);
        EXPECT_NEAR(hearing.Right, test.Right, 0.001f);
        EXPECT_NEAR(hearing.Length, test.Length, 2);
    }
}

TEST(Sound, MusicLoopsWithoutAGap) {
    AudioClip clip("tone", ReadFile(InProject("tests/engine/files/tone.ogg")).value());
    const std::vector<float> heard = Record(clip, [](AudioSource& source) {
        source.SetLoop(true);
        source.Play();
    });
    const Hearing hearing = Listen(heard);
    // The two ears of this file differ, so swapped channels would show. The wide margin allows for
    // lossy compression.
    EXPECT_NEAR(hearing.Left, 0.5f, 0.05f);
    EXPECT_LT(hearing.Right, 0.05f);
    // 441 waves a second cross zero 882 times, over the seam too.
    int crossings = 0;
    const size_t second = 44100 * 2;
    // Stops the test here if too little was recorded, since the loop would read past the end.
    ASSERT_GT(heard.size(), second);
    // Steps through the left ear only and counts changes of sign. The tone lasts half a second, so
    // the second contains a seam, where a gap or a jump would shift the count.
    for (size_t i = 2; i < second; i += 2) crossings += (heard[i] > 0) != (heard[i - 2] > 0);
    EXPECT_NEAR(crossings, 882, 6);
}

// A pipe that nobody reads any more ends this device as a restarted sound server does others.
TEST(Sound, ComesBackWithTheSoundServer) {
    SDL_SetHint(SDL_HINT_VIDEODRIVER, "dummy");
    SDL_setenv("SDL_AUDIODRIVER", "disk", 1);
    // Writing to a pipe without a reader raises SIGPIPE, which would end the whole process;
    // ignored, it becomes a failed write that the driver can report.
    std::signal(SIGPIPE, SIG_IGN);
    const SampleFolder folder;
    std::filesystem::create_directories(folder.Root);
    const std::filesystem::path pipe = folder.Root / "pipe", file = folder.Root / "heard.raw";
    ASSERT_EQ(mkfifo(pipe.c_str(), 0600), 0);
    // The reader comes first, because opening a pipe for writing waits for one. Without O_NONBLOCK
    // this call would itself wait for a writer.
    const int reader = open(pipe.c_str(), O_RDONLY | O_NONBLOCK);
    SDL_setenv("SDL_DISKAUDIOFILE", pipe.c_str(), 1);
    AudioClip clip("tone", WavOf(0.2f, 0.25f));
    {
        World world({.Sound = true});
        Window window("Sorvane", {300, 600});
        AudioSource& source = SceneObject::Create("Source").Add<AudioSource>();
        source.SetClip(&clip);
        source.SetLoop(true);
        source.Play();
        close(reader);
        // The running device keeps the pipe it has opened; one opened from now on writes to an
        // ordinary file.
        SDL_setenv("SDL_DISKAUDIOFILE", file.c_str(), 1);
        // The file is missing until a new device opens it, and file_size would throw.
        const auto heard = [&] { return std::filesystem::exists(file) ? std::filesystem::file_size(file) : 0; };
        const auto end = std::chrono::steady_clock::now() + std::chrono::seconds(20);
        // 44100 bytes are an eighth of a second of sound. The frames have to go on here, as
        // nothing else lets the engine react to the lost device; the time limit keeps a failure
        // from hanging.
        while (heard() < 44100 && std::chrono::steady_clock::now() < end) {
            window.Frame();
            std::this_thread::sleep_for(std::chrono::milliseconds(1));
        }
    }
    // If the sound never came back there is no file, and the test fails on a loudness of 0 instead
    // of an exception.
    const std::string bytes = ReadFile(file).value_or("");
    std::vector<float> heard(bytes.size() / 4);
    std::memcpy(heard.data(), bytes.data(), heard.size() * 4);
    EXPECT_NEAR(Listen(heard).Left, 0.25f, 0.001f);
}

}  // namespace
}  // namespace sorvane
