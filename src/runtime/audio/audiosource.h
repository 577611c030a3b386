#pragma once
// Lets a scene object be heard. It falls silent when it is deactivated.
#include "runtime/assets/reference.h"
#include "runtime/audio/audio.h"
#include "runtime/component.h"

namespace runtime {

class AudioSource final : public SceneComponent {
public:
    Asset<AudioClip> clip;
    Asset<AudioGroup> outputGroup;
    bool loop = false;            // counts from the next `play` on
    bool playOnCreation = false;  // plays whenever it is activated

    void play();  // the clip, from its start
    void stop();  // one-shots too
    // Plays over whatever the source plays already.
    void playOneShot(Ptr<AudioClip> sound);
    bool isPlaying() const;  // one-shots count

    void onActivated() override;
    void onDeactivated() override { stop(); }
    void fields(FieldList& f);

private:
    std::shared_ptr<Voice> _voice;
    std::vector<std::shared_ptr<Voice>> _shots;
};

}
