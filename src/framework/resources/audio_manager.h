#pragma once
#include "framework/core/singletons.h"
#include "framework/resources/game_unit.h"

class SoundClip;
class SoundSource;

// Loads a clip by its resource name and plays it when it arrives.
class MusicUnitBase : public UnitBase {
public:
    void Created() override;
    void InitResource(const std::string& resourceName, CreaterBase::Action action = {}) override;
    virtual void SetClip(std::shared_ptr<SoundClip> clip);

    void SetVolume(float volume);
    void SetDis(float maxDis, float minDis);  // fading evenly from the near distance to the far one
    void Play();
    void Pause();

protected:
    Ref<SoundSource> m_source;

private:
    std::shared_ptr<CreaterBase> m_creater;
};

// Plays over and over.
class AudioPlayer : public MusicUnitBase {
public:
    void SetClip(std::shared_ptr<SoundClip> clip) override;
};

// Plays once and then ends itself.
class SFXPlayer : public MusicUnitBase {
public:
    void InitResource(const std::string& resourceName, CreaterBase::Action action = {}) override;
    void Frame() override;
    bool IsPlaying() const;
};

// One music at a time and any number of effects, each with a volume and a switch. The game asks AudioPlayHelper.
class AudioManager : public SceneSingleInstanceDontDestroy<AudioManager> {
public:
    static constexpr const char* kName = "AudioManager";
    void Created() override;

    // While music is off, only the name is kept for later. The same music isn't started anew.
    void PlayMusic(const std::string& resourceName, SceneObject* go = nullptr);
    void StopMusic(const std::string& resourceName);
    void ClearMusic();
    void PlaySFX(const std::string& resourceName, SceneObject* go = nullptr);
    void ClearSFX();  // those that are heard play to their end
    void Clear();

    void SetMusicVolume(float volume);  // 0 to 1
    void SetSFXVolume(float volume);
    void SetIsPlayerMusic(bool on);
    void SetIsPlayerSFX(bool on) { m_isPlaySFX = on; }
    void SetListenerPos(const Vector3& position) { Object().SetPosition(position); }

private:
    template <class T>
    T* CreatePlayer(const std::string& resourceName, SceneObject* go, float volume);

    Ref<AudioPlayer> m_music;
    std::vector<Ref<SFXPlayer>> m_sfx;
    std::string m_playMusicName;  // the one last asked for
    float m_musicVolume = 1, m_sfxVolume = 1;
    bool m_isPlayMusic = true, m_isPlaySFX = true;
};
