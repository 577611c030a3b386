#pragma once
// Plays clips on its object, one at a time:
//
//   "ClipPlayer": {"clip": "UI/Kit[pulse]"}        runs whenever the object is switched on
//   player.crossFade("wobble", 0.1f);              one of "clips", or one that was added
#include "runtime/animation/playback.h"

namespace runtime {

class ClipPlayer : public SceneComponent {
public:
    static constexpr auto FRAME_ROW = BAND_CANVAS;

    SharedClip clip;  // the default one
    std::vector<SharedClip> clips;
    bool playAutomatically = true;
    bool useUnscaledTime = true;  // goes on while the game stands still
    void fields(FieldList& f);

    void addClip(std::string name, SharedClip added);  // takes the place of one of that name
    bool has(std::string_view name) const { return bool(find(name)); }

    // Each ends what was playing. They do nothing while the player is not active, or without such a clip.
    void play() { crossFade(clip, 0); }
    void play(std::string_view name) { crossFade(name, 0); }
    void crossFade(std::string_view name, float seconds) { crossFade(find(name), seconds); }
    void crossFade(const SharedClip& next, float seconds);  // need not be one of its own
    void stop() { _playback.stop(); }

    bool isPlaying() const { return _playback.isRunning(); }
    bool isPlaying(std::string_view name) const { return isPlaying(find(name)); }
    bool isPlaying(const SharedClip& which) const { return isPlaying() && _playback.clip() == which; }

    void onActivated() override;
    void onLateFrame() override;
    void onDeactivated() override { stop(); }

private:
    SharedClip find(std::string_view name) const;

    OrderedMap<std::string, SharedClip> _added;
    Playback _playback;
};

}
