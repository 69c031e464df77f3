/*
 * Loads Ogg Vorbis sounds, plays them from sources in the scene and mixes them for SDL. Play makes
 * a Voice with its own decoder and puts it in a shared list. SDL's audio thread calls Sound::Mix,
 * which lets each voice add its samples, drops those that are over and turns the sum down where it
 * is too loud. A mutex guards the list, while loudness, looping, pausing and ending pass between
 * the threads as atomics that LateFrame and the other source methods set.
 */
#include "platform/device/sound.h"

#include <SDL.h>
#include <vorbis/vorbisfile.h>

#include <atomic>
#include <cstring>
#include <mutex>

#include "platform/objects/clock.h"
#include "platform/objects/loop.h"
#include "platform/objects/scene_object.h"

namespace {
// Nothing here resamples, so LoadSound turns away files with another rate.
constexpr int kRate = 44'100;

// Reads an Ogg Vorbis file that lies in memory.
class Decoder {
public:
    explicit Decoder(const std::string& bytes) : m_bytes(bytes) {
        const ov_callbacks calls{&Read, &Seek, nullptr, &Tell};
        if (ov_open_callbacks(this, &m_file, nullptr, 0, calls) != 0)
            throw std::runtime_error("is no Ogg Vorbis sound");
    }
    // Vorbisfile keeps the address of this object for its callbacks, so it can't be copied.
    Decoder(const Decoder&) = delete;
    ~Decoder() { ov_clear(&m_file); }

    OggVorbis_File* File() { return &m_file; }
    void Rewind() { ov_pcm_seek(&m_file, 0); }
    // Adds up to so many samples for both ears; less only at the end. The loudness moves evenly to its new value.
    std::size_t Add(std::span<float> samples, float loudness, float step) {
        std::size_t count = 0;
        while (count < samples.size() / 2) {
            float** channels = nullptr;
            int section = 0;
            // Returns fewer samples than asked for, often just one packet's worth, hence the loop
            // around it.
            const long read = ov_read_float(&m_file, &channels, static_cast<int>(samples.size() / 2 - count), &section);
            // 0 is the end and a negative value an error; both stop here.
            if (read <= 0) break;
            // With one channel the index is 0, so both ears get the same samples.
            const float *left = channels[0], *right = channels[ov_info(&m_file, section)->channels - 1];
            for (long i = 0; i < read; ++i, ++count) {
                const float now = loudness + step * static_cast<float>(count);
                // Added to what other voices have already put there, so the buffer must start out
                // as zeros.
                samples[count * 2] += left[i] * now;
                samples[count * 2 + 1] += right[i] * now;
            }
        }
        return count;
    }

private:
    // Works like fread: it gives what is left at the end of the bytes, and 0 after that.
    static std::size_t Read(void* to, std::size_t size, std::size_t count, void* source) {
        auto& self = *static_cast<Decoder*>(source);
        const std::size_t length = std::min(size * count, self.m_bytes.size() - self.m_at);
        std::memcpy(to, self.m_bytes.data() + self.m_at, length);
        self.m_at += length;
        return size ? length / size : 0;
    }
    static int Seek(void* source, ogg_int64_t offset, int from) {
        auto& self = *static_cast<Decoder*>(source);
        const auto size = static_cast<ogg_int64_t>(self.m_bytes.size());
        const ogg_int64_t start = from == SEEK_SET ? 0 : from == SEEK_CUR ? static_cast<ogg_int64_t>(self.m_at) : size;
        // Refusing places outside the bytes keeps m_at within their size, on which the subtraction
        // in Read depends.
        if (start + offset < 0 || start + offset > size) return -1;
        self.m_at = static_cast<std::size_t>(start + offset);
        return 0;
    }
    static long Tell(void* source) { return static_cast<long>(static_cast<Decoder*>(source)->m_at); }

    // Only a reference: the bytes must outlive the decoder and stay where they are.
    const std::string& m_bytes;
    std::size_t m_at = 0;
    OggVorbis_File m_file{};
};

std::shared_ptr<Asset> LoadSound(const std::string&, std::string bytes) {
    float length = 0;
    {
        // The inner block ends the decoder before the bytes it refers to are moved into the clip.
        Decoder decoder(bytes);
        for (int section = 0; section < ov_streams(decoder.File()); ++section) {  // several files may stand in one
            const vorbis_info& info = *ov_info(decoder.File(), section);
            if (info.rate == kRate && info.channels <= 2) continue;
            throw std::runtime_error(
                Format("{0} Hz and {1} channels; sounds have 44100 and 1 or 2", info.rate, info.channels));
        }
        length = static_cast<float>(ov_time_total(decoder.File(), -1));
    }
    return std::make_shared<SoundClip>(std::move(bytes), length);
}
const AssetKind kSound(".ogg", &LoadSound);
}  // namespace

// One playing of a clip. The source and the list share it, so it can fade out after its source has
// let it go.
struct Voice {
    explicit Voice(std::shared_ptr<SoundClip> clip_) : clip(std::move(clip_)), decoder(clip->bytes) {}
    // Keeps the bytes alive, and must stand before the decoder, which is built from them.
    const std::shared_ptr<SoundClip> clip;
    Decoder decoder;
    std::atomic<float> loudness = 0;
    std::atomic<bool> loops = false, isPaused = false, isOver = false;
    // Used only while mixing, so it isn't atomic. Below 0 there was no mix yet, and the first one
    // starts at full loudness instead of fading in.
    float heard = -1;  // the loudness at the end of the last mix

    // False once nothing more will come.
    bool Mix(std::span<float> samples) {
        const float from = heard < 0 ? loudness.load() : heard;
        // Pausing and ending move towards 0 over one mix: from 0.5 across 1024 samples for each
        // ear, each is about 0.0005 quieter than the last.
        heard = isPaused || isOver ? 0 : loudness.load();
        // Silent already: a paused voice stays in the list without decoding and so keeps its
        // place, and one that is over leaves. A voice that merely has loudness 0 goes on decoding.
        if (from == 0 && (isPaused || isOver)) return !isOver;
        const float step = (heard - from) / static_cast<float>(samples.size() / 2);
        std::size_t done = decoder.Add(samples, from, step);
        // A short loop may have to start over several times to fill one buffer.
        while (done < samples.size() / 2 && loops && !isOver) {
            decoder.Rewind();
            const std::size_t more =
                decoder.Add(samples.subspan(done * 2), from + step * static_cast<float>(done), step);
            // Without this a clip that yields no samples would keep the audio thread here forever.
            if (more == 0) break;
            done += more;
        }
        if (done < samples.size() / 2) isOver = true;
        return !isOver;
    }
};

namespace {
std::mutex g_mutex;  // over the voices
std::vector<std::shared_ptr<Voice>>& Voices() {
    static auto* voices = new std::vector<std::shared_ptr<Voice>>;
    return *voices;
}
SDL_AudioDeviceID g_device = 0;
constexpr double kLate = 2;  // seconds that a device may lag behind
std::vector<std::string> g_started;
Ref<SoundListener>& Listener() {
    static auto* listener = new Ref<SoundListener>;
    return *listener;
}

// The gain reached at the end of the last mix, from which the next one goes on.
float g_gain = 1;

// Many sounds at once are turned down together and slowly come back: tops that are cut off would crackle.
void TurnDown(std::span<float> samples) {
    float& gain = g_gain;
    // Coming back from 0 to 1 would take two thirds of a second; a buffer of 1024 samples for each
    // ear regains about 0.035.
    constexpr float kBack = 1.5f / kRate, kSoft = 0.9f;
    const auto frames = static_cast<float>(samples.size() / 2);
    float loudest = 0;
    std::size_t firstLoud = samples.size();
    for (std::size_t i = 0; i < samples.size(); ++i) {
        loudest = std::max(loudest, std::fabs(samples[i]));
        // Remembers the first sample that would be too loud with the old gain, as the new one
        // should be reached by then.
        if (firstLoud == samples.size() && std::fabs(samples[i]) * gain > kSoft) firstLoud = i;
    }
    const float from = gain;
    // The smallest of full gain, a slow rise and what brings the loudest sample to 0.9: a peak of
    // 1.8 allows 0.5.
    gain = std::min({1.0f, gain + frames * kBack, loudest > kSoft ? kSoft / loudest : 1.0f});
    if (from == 1 && gain == 1) return;
    // Turning down is done by the first loud sample, but takes 8 to 256 samples for each ear, so
    // that the change itself doesn't click. Coming back is spread over the whole buffer.
    const float ramp = gain < from ? std::clamp(static_cast<float>(firstLoud / 2), 8.0f, 256.0f) : frames;
    for (std::size_t i = 0; i < samples.size(); ++i) {
        const float sample = samples[i] * Lerp(from, gain, std::min(static_cast<float>(i / 2) / ramp, 1.0f));
        // What still exceeds 0.9 during the ramp is bent so that it stays within 1: a sample of
        // 1.0 becomes about 0.976.
        const float over = std::fabs(sample) - kSoft;  // only while it is being turned down
        samples[i] = over <= 0 ? sample : std::copysign(kSoft + (1 - kSoft) * std::tanh(over / (1 - kSoft)), sample);
    }
}

void CloseDevice() {
    // Comes first: once the device is closed its callback no longer runs, so the list can be
    // cleared without the mutex.
    if (g_device) SDL_CloseAudioDevice(std::exchange(g_device, 0));
    Voices().clear();
    g_gain = 1;
}
const FrameHook kEnd(FrameMoment::End, &CloseDevice);
}  // namespace

bool Sound::OpenDevice() {
    if (g_device) return true;
    SDL_AudioSpec wanted{};
    wanted.freq = kRate;
    wanted.format = AUDIO_F32SYS;
    wanted.channels = 2;
    // For each ear, about 23 milliseconds at this rate; a fade lasts as long as one such buffer.
    wanted.samples = 1024;
    wanted.callback = [](void*, Uint8* bytes, int length) {
        const std::span samples(reinterpret_cast<float*>(bytes), static_cast<std::size_t>(length) / sizeof(float));
        std::fill(samples.begin(), samples.end(), 0.0f);
        Mix(samples);
    };
    // With no changes allowed SDL converts for the device itself, so the callback gets just the
    // format wanted here. A device opens paused and has to be started below.
    if (SDL_InitSubSystem(SDL_INIT_AUDIO) == 0) g_device = SDL_OpenAudioDevice(nullptr, 0, &wanted, nullptr, 0);
    if (!g_device)
        PlatformLog(LogKind::Warning, std::string("no sound: ") + SDL_GetError());
    else
        SDL_PauseAudioDevice(g_device, 0);
    return g_device != 0;
}

void Sound::Mix(std::span<float> samples) {
    const std::lock_guard lock(g_mutex);
    // The predicate does the mixing itself; erase_if calls it once for each voice.
    std::erase_if(Voices(), [&](const auto& voice) { return !voice->Mix(samples); });
    TurnDown(samples);
}

std::vector<std::string> Sound::TakeStarted() { return std::exchange(g_started, {}); }

// The listener enabled last is the one that counts.
void SoundListener::Enabled() { Listener() = this; }

float SoundSource::Loudness() const {
    float loudness = Clamp01(volume);
    // Without a listener, or without a range between the distances, only the volume counts; this
    // also avoids dividing by 0. With distances 2 and 10, a listener at 4 hears 1 - 2/8 = 0.75 of
    // it.
    if (maxDistance > minDistance && Listener()) {
        const float distance = Distance(Object().Position(), Listener()->Object().Position());
        loudness *= 1 - Clamp01((distance - minDistance) / (maxDistance - minDistance));
    }
    return loudness;
}

void SoundSource::Play() {
    if (!clip || !IsActive()) return;
    const double now = Clock::RealTime();
    if (m_voice && m_isPaused) {
        // While paused m_end holds the seconds left: an end at 30, paused at 22, leaves 8, and
        // resuming at 50 makes it 58.
        m_end += now;  // it held what was left
    } else {
        // Lets an earlier voice fade out, so playing again starts from the beginning.
        Disabled();
        m_voice = std::make_shared<Voice>(clip);
        m_end = now + clip->length;
        // Keeps the latest 100 names when nobody takes them.
        if (g_started.size() == 100) g_started.erase(g_started.begin());
        g_started.push_back(clip->Name());
    }
    m_isPaused = m_voice->isPaused = false;
    // Sets loudness and looping before the audio thread can see a new voice. It may also find that
    // the time is up and let the voice go.
    LateFrame();
    if (!m_voice) return;  // nothing was left of it
    const std::lock_guard lock(g_mutex);
    // A resumed voice is usually still in the list and must not be mixed twice.
    if (std::find(Voices().begin(), Voices().end(), m_voice) == Voices().end()) Voices().push_back(m_voice);
}

void SoundSource::Pause() {
    if (!IsPlaying()) return;
    m_isPaused = m_voice->isPaused = true;
    m_end -= Clock::RealTime();
}

bool SoundSource::IsPlaying() const {
    // A device decides itself when a sound is over, with kLate seconds of grace after the computed
    // end; without one the clock alone decides. A loop has no computed end and lasts until its
    // voice is over.
    if (!m_voice || m_isPaused) return false;
    if (loop) return !m_voice->isOver;
    // A device that is gone takes no more samples.
    return g_device ? !m_voice->isOver && Clock::RealTime() < m_end + kLate : Clock::RealTime() < m_end;
}

void SoundSource::LateFrame() {
    if (!m_voice) return;
    // Lets go of a voice that has come to its end.
    if (!m_isPaused && !IsPlaying()) return Disabled();
    m_voice->loudness = Loudness();
    m_voice->loops = loop;
}

void SoundSource::Disabled() {
    if (m_voice) m_voice->isOver = true;  // fades within one mix, so that nothing clicks
    // Otherwise Sound::Mix removes the voice after its fade; here no mix may come to do that.
    if (m_voice && (!g_device || (!loop && Clock::RealTime() >= m_end + kLate))) {  // nobody mixes it
        const std::lock_guard lock(g_mutex);
        std::erase(Voices(), m_voice);
    }
    m_voice = nullptr;
    m_isPaused = false;
}
