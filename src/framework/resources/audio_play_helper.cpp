/*
 * Turns calls by MusicDef id into calls by resource name and passes them to the one AudioManager.
 * PlayAudio alone stores a name in g_audioName and Clear empties it, so music started through
 * PlayMusic leaves it as it was.
 */
#include "framework/resources/audio_play_helper.h"

#include "config/map_tables.h"
#include "framework/resources/audio_manager.h"

std::string AudioPlayHelper::g_audioName;

namespace {
AudioManager& Manager() { return *AudioManager::instance(); }

void WithName(int32_t id, void (*call)(const std::string& name)) {
    if (const MusicDef* def = MusicDefManager::instance().GetDataByID(id)) call(def->m_name);
}
}  // namespace

void AudioPlayHelper::PlayAudio(int32_t audioId, bool restart) {
    const MusicDef* def = MusicDefManager::instance().GetDataByID(audioId);
    // After the log-in music and then a town's through PlayMusic, asking for the log-in music
    // without `restart` does nothing, as g_audioName still holds its name.
    if (!def || (!restart && def->m_name == g_audioName)) return;
    PlayMusic(def->m_name);
    g_audioName = def->m_name;
}

// The type of WithName's parameter picks the overload that takes a name, so this doesn't call
// itself.
void AudioPlayHelper::PlayMusic(int32_t id) { WithName(id, &PlayMusic); }
void AudioPlayHelper::StopMusic(int32_t id) { WithName(id, &StopMusic); }
void AudioPlayHelper::PlaySFX(int32_t id) { WithName(id, &PlaySFX); }
void AudioPlayHelper::PlayMusic(const std::string& name) { Manager().PlayMusic(name); }
void AudioPlayHelper::StopMusic(const std::string& name) { Manager().StopMusic(name); }
void AudioPlayHelper::PlaySFX(const std::string& name) { Manager().PlaySFX(name); }
void AudioPlayHelper::ClearMusic() { Manager().ClearMusic(); }
void AudioPlayHelper::ClearSfx() { Manager().ClearSFX(); }
void AudioPlayHelper::Clear() {
    Manager().Clear();
    // Otherwise PlayAudio without `restart` would skip the music that was just cleared.
    g_audioName.clear();
}
void AudioPlayHelper::SetMusicVol(float volume) { Manager().SetMusicVolume(volume); }
void AudioPlayHelper::SetSFXVol(float volume) { Manager().SetSFXVolume(volume); }
void AudioPlayHelper::SetIsPlayMusic(bool on) { Manager().SetIsPlayerMusic(on); }
void AudioPlayHelper::SetIsPlaySFX(bool on) { Manager().SetIsPlayerSFX(on); }

void AudioMusicPlayer::Started() {
    if (m_index != 0) AudioPlayHelper::PlayMusic(m_index);
}

SCRIPT(AudioMusicPlayer, (m_index), ())
