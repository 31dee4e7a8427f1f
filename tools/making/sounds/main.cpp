// Makes the music below content/bundles/bgm/ and all short sounds below content/sounds/.

#include <iostream>

#include "../common/Making.h"
#include "Effects.h"
#include "Music.h"

// Needs the content directory as its first argument. An exception that gets here is printed and
// makes the exit code 1.
int main(int, char** arguments) try {
    using namespace making;
    const std::filesystem::path content = arguments[1];
    const int tracks = static_cast<int>(Tracks().size()), effects = static_cast<int>(Effects().size());
    // One row of numbers covers both lists: with 10 tracks, 10 is the first effect. Names must
    // differ within each list, or two calls write the same file.
    InParallel(tracks + effects, [&](int i) {
        if (i < tracks) {
            const Track& track = Tracks()[static_cast<size_t>(i)];
            WriteOgg(Play(track), 0, content / "bundles/bgm" / (track.Name + ".ogg"));
        } else {
            const Effect& effect = Effects()[static_cast<size_t>(i - tracks)];
            WriteOgg(Play(effect), 1, content / "sounds/Audio" / (effect.Name + ".ogg"));
        }
    });
} catch (const std::exception& error) {
    std::cerr << error.what() << '\n';
    return 1;
}
