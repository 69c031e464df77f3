#pragma once
#include <string>

#include "platform/objects/component.h"

// The game's way to all sound: by the id of a MusicDef row, where an unknown one does nothing, or by resource name.
class AudioPlayHelper {
public:
    // The music of the log-in road. It isn't started anew when it was the last one started here, unless `restart` says
    // so because the map's music has played since.
    static void PlayAudio(int32_t audioId, bool restart);
    static void PlayMusic(int32_t id);
    static void PlayMusic(const std::string& name);
    static void StopMusic(int32_t id);
    static void StopMusic(const std::string& name);
    static void PlaySFX(int32_t id);
    static void PlaySFX(const std::string& name);
    static void ClearMusic();
    static void ClearSfx();
    static void Clear();
    static void SetMusicVol(float volume);
    static void SetSFXVol(float volume);
    static void SetIsPlayMusic(bool on);
    static void SetIsPlaySFX(bool on);

private:
    static std::string g_audioName;
};

// Starts a scene's music.
class AudioMusicPlayer : public Component {
public:
    int32_t m_index = 0;  // of MusicDef, 0 = none
    void Started() override;
};
