/*
 * Plays one music and many effects through players that each load their own clip. AudioManager
 * makes a player, gives it the volume and starts the load; when SoundClipCreater gets the clip,
 * SetClip puts it into the source and plays it. Music loops until it is destroyed, while an effect
 * watches its source each frame and destroys itself at the end. The manager's references to
 * players can therefore turn null, and are tested before use.
 */
#include "framework/resources/audio_manager.h"

#include "platform/device/sound.h"

namespace {
class SoundClipCreater : public CreaterBase {
public:
    // The player's object is the root, so CreaterBase::Answer drops a clip that arrives after the
    // player has gone.
    SoundClipCreater(std::string resourceName, MusicUnitBase& player, Action action)
        : CreaterBase(std::move(resourceName), &player.Object(), std::move(action)), m_player(&player) {}

protected:
    void ResourceLoadSuccess(ResourceCreater& creater) override {
        auto clip = creater.GetObject<SoundClip>();
        // A resource that loads but gives no SoundClip counts as a failure for the action.
        const bool isSound = clip != nullptr;
        if (isSound && m_player) m_player->SetClip(std::move(clip));
        m_action(isSound, nullptr);
    }

private:
    Ref<MusicUnitBase> m_player;
};
}  // namespace

void MusicUnitBase::Created() { m_source = Object().Add<SoundSource>(); }

void MusicUnitBase::InitResource(const std::string& resourceName, CreaterBase::Action action) {
    m_resourceName = resourceName;
    // A player given a new name must not get the clip of its former load afterwards.
    if (m_creater) m_creater->NoUsed();
    m_creater = LoadResource<SoundClipCreater>(resourceName, *this, std::move(action));
}

void MusicUnitBase::SetClip(std::shared_ptr<SoundClip> clip) {
    m_source->clip = std::move(clip);
    Play();
}

void MusicUnitBase::SetVolume(float volume) { m_source->volume = volume; }
void MusicUnitBase::SetDis(float maxDis, float minDis) {
    m_source->maxDistance = maxDis;
    m_source->minDistance = minDis;
}
void MusicUnitBase::Play() { m_source->Play(); }
void MusicUnitBase::Pause() { m_source->Pause(); }

void AudioPlayer::SetClip(std::shared_ptr<SoundClip> clip) {
    // Set first, since the base method starts playing at once.
    m_source->loop = true;
    MusicUnitBase::SetClip(std::move(clip));
}

void SFXPlayer::InitResource(const std::string& resourceName, CreaterBase::Action action) {
    // Without a sound it would wait for its end for ever.
    MusicUnitBase::InitResource(resourceName, {this, [this, action](bool isLoaded, SceneObject* none) {
                                                   action(isLoaded, none);
                                                   if (!isLoaded) Destroy();
                                               }});
}
void SFXPlayer::Frame() {
    // Nothing plays while the clip is loading either; without the test for a clip the player would
    // go before it was heard.
    if (m_source->clip && !m_source->IsPlaying()) Destroy();
}
bool SFXPlayer::IsPlaying() const { return m_source->IsPlaying(); }

void AudioManager::Created() {
    SceneSingleInstanceDontDestroy::Created();
    Object().Add<SoundListener>();
}

template <class T>
T* AudioManager::CreatePlayer(const std::string& resourceName, SceneObject* go, float volume) {
    T* player = GameUnitCreater::CreateGameUnit<T>();
    player->Object().SetParent(go ? go : &Object());
    // Set before the load, so that the clip starts at the right volume.
    player->SetVolume(volume);
    player->InitResource(resourceName);
    return player;
}

void AudioManager::PlayMusic(const std::string& resourceName, SceneObject* go) {
    // Kept even while music is off, because SetIsPlayerMusic(true) starts this name.
    m_playMusicName = resourceName;
    if (!m_isPlayMusic || resourceName.empty() || (m_music && m_music->m_resourceName == resourceName)) return;
    ClearMusic();
    m_music = CreatePlayer<AudioPlayer>(resourceName, go, m_musicVolume);
}

void AudioManager::StopMusic(const std::string& resourceName) {
    // The name of a music that another one has replaced stops nothing.
    if (m_music && m_music->m_resourceName == resourceName) m_music->Destroy();
}

void AudioManager::ClearMusic() {
    if (m_music) m_music->Destroy();
}

void AudioManager::PlaySFX(const std::string& resourceName, SceneObject* go) {
    if (!m_isPlaySFX || !ResourcePathHelper::GetPath(resourceName)) return;
    std::erase_if(m_sfx, [](const auto& player) { return !player; });
    m_sfx.push_back(CreatePlayer<SFXPlayer>(resourceName, go, m_sfxVolume));
}

void AudioManager::ClearSFX() {
    for (const auto& player : std::exchange(m_sfx, {})) {
        // A player that isn't playing here is still loading or has just ended. Those that are
        // heard leave the list as well and end through their own Frame.
        if (player && !player->IsPlaying()) player->Destroy();
    }
}

void AudioManager::Clear() {
    ClearMusic();
    ClearSFX();
}

void AudioManager::SetMusicVolume(float volume) {
    m_musicVolume = volume;
    if (m_music) m_music->SetVolume(volume);
}

void AudioManager::SetSFXVolume(float volume) {
    m_sfxVolume = volume;
    for (const auto& player : m_sfx) {
        if (m_isPlaySFX && player) player->SetVolume(volume);
    }
}

void AudioManager::SetIsPlayerMusic(bool on) {
    // Set before PlayMusic, which starts nothing while this is false.
    m_isPlayMusic = on;
    if (on)
        PlayMusic(m_playMusicName);
    else
        StopMusic(m_playMusicName);
}
