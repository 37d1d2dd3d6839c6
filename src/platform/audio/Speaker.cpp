#include "platform/audio/Speaker.h"

#include <AL/al.h>
#include <AL/alc.h>
#include <AL/alext.h>
#include <vorbis/vorbisfile.h>

#include <cstring>
#include <filesystem>
#include <fstream>

#include "platform/application/Application.h"
#include "platform/audio/Audio.h"
#include "platform/audio/SoundLog.h"
#include "platform/core/BackgroundJobs.h"
#include "platform/core/Time.h"
#ifdef __EMSCRIPTEN__
#include <emscripten.h>
#endif

struct SoundFile {
    std::string Path;
    ALuint Buffer = 0;
    size_t SoundBufferBytes = 0;                           // bytes of decoded samples in the buffer
    BackgroundJobs::Future<std::vector<int16_t>> Decoding; // the decoded samples, which then go into `Buffer`
    size_t CopiedLength = 0;                               // in browsers: how many samples of each channel are in `Buffer`
    int Channels = 1, SampleRate = 0;
    ~SoundFile() { FreeSoundBuffer(); }
    void FreeSoundBuffer() {
        if (Buffer) alDeleteBuffers(1, &Buffer);
        Buffer = 0;
        SoundBufferBytes = CopiedLength = 0;
    }
};

namespace {
// Sounds shorter than this many seconds are decoded at once, while the game waits. Longer ones are decoded in the background.
constexpr float MaxLengthOfAwaitedSound = 4;
constexpr float MaxPan = 0.8f; // a sound in only one ear is unpleasant with headphones
// Bytes of decoded sounds that stay in memory: enough for the menu's music and the crowd of a match. All sounds together would
// take 100 MB, and twice as much in browsers.
constexpr size_t MaxCachedSoundBytes = 32 << 20;

struct PlayingSound {
    std::shared_ptr<const AudioClip> Clip;
    ALuint Source = 0;
    // `WasStartDelayed`: the sound device or the downloaded file was missing when the sound should have started
    bool HasStarted = false, IsPaused = false, WasStartDelayed = false;
    // seconds from the start of the clip, counted by the audio source even while there is no sound device
    float Position = 0;
    Speaker::Setting Setting;
};
std::map<const void*, PlayingSound> PlayingSounds;
std::vector<PlayingSound> SoundsWithoutOwner;
std::vector<std::shared_ptr<SoundFile>> DecodedFiles; // all files with a decoded buffer, in the order of their last start

void CloseSoundDevice() {
    ALCcontext* context = alcGetCurrentContext();
    if (!context) return;
    ALCdevice* device = alcGetContextsDevice(context);
    alcMakeContextCurrent(nullptr);
    alcDestroyContext(context);
    alcCloseDevice(device);
}
bool OpenSoundDeviceIfNeeded() {
    if (alcGetCurrentContext()) return true;
    static double nextTry = 0;
    if (Application::Arguments().IsOffscreen || Time::RealNow() < nextTry) return false;
    nextTry = Time::RealNow() + 30; // tries again after 30 seconds, because a device may have been connected
    ALCdevice* device = alcOpenDevice(nullptr);
    ALCcontext* context = device ? alcCreateContext(device, nullptr) : nullptr;
    if (context && alcMakeContextCurrent(context)) {
        [[maybe_unused]] static const int closesAtExit = std::atexit(CloseSoundDevice);
        return true;
    }
    if (device) alcCloseDevice(device);
    Log::Write(LogLevel::Information, "There is no sound device");
    return false;
}

SlicedWork<std::vector<int16_t>> DecodeSound(std::string path, int channels) {
    OggVorbis_File file;
    if (ov_fopen(path.c_str(), &file) != 0) co_return {};
    const auto bytes = static_cast<size_t>(std::max<ogg_int64_t>(0, ov_pcm_total(&file, -1))) * static_cast<size_t>(channels) * 2;
    std::vector<int16_t> samples(bytes / 2);
    size_t done = 0;
    for (int section = 0; done < bytes;) {
        const long got = ov_read(&file, reinterpret_cast<char*>(samples.data()) + done,
                                 static_cast<int>(std::min<size_t>(bytes - done, 1 << 16)), 0, 2, 1, &section);
        if (got == OV_HOLE) continue;
        if (got <= 0) break;
        done += static_cast<size_t>(got);
        co_await Yield();
    }
    ov_clear(&file);
    samples.resize(done / 2);
    co_return samples;
}

// In browsers, sounds are downloaded while the game runs. Until a sound is complete, its file holds only the header and the end,
// which tell its length.
bool IsDownloaded([[maybe_unused]] const SoundFile& recording) {
#ifdef __EMSCRIPTEN__
    std::error_code ignored;
    return std::filesystem::file_size(recording.Path, ignored) > 100;
#else
    return true;
#endif
}

#ifdef __EMSCRIPTEN__
// clang-format off
// Copies samples of one channel into a buffer that has `length` samples in each. Without enough memory the sound stays silent.
EM_JS(void, CopySamples, (ALuint id, int channel, const float* samples, size_t from, size_t count, size_t length), {
    try {
        const buffer = AL.buffers[id];
        buffer.audioBuf = buffer.audioBuf || AL.currentCtx.audioCtx.createBuffer(buffer.channels, length, buffer.frequency);
        buffer.length = length;
        buffer.audioBuf.getChannelData(channel).set(HEAPF32.subarray(samples / 4, samples / 4 + count), from);
    } catch {}
})
// clang-format on
#endif
// Returns false until the buffer has all samples. In browsers, alBufferData() would convert them in JavaScript, which stops the
// game for 0.2 seconds on a slow phone when music begins. So they are converted here, and music takes several frames.
bool TryFillBuffer(SoundFile& recording, const std::vector<int16_t>& samples) {
    const auto fill = [&](size_t count) {
        alBufferData(recording.Buffer, recording.Channels == 2 ? AL_FORMAT_STEREO16 : AL_FORMAT_MONO16, samples.data(),
                     static_cast<ALsizei>(count * 2), recording.SampleRate);
    };
#ifdef __EMSCRIPTEN__
    const size_t channels = static_cast<size_t>(recording.Channels), length = samples.size() / channels;
    const size_t from = recording.CopiedLength;
    if (from == 0) fill(0); // sets only the format
    std::vector<float> part(std::min(length - from, (1 << 17) / channels));
    for (size_t channel = 0; channel < channels; ++channel) {
        for (size_t i = 0; i < part.size(); ++i) part[i] = static_cast<float>(samples[(from + i) * channels + channel]) / 32768;
        CopySamples(recording.Buffer, static_cast<int>(channel), part.data(), from, part.size(), length);
    }
    recording.CopiedLength += part.size();
    return recording.CopiedLength == length;
#else
    fill(samples.size());
    return true;
#endif
}

// Decodes the sound into its buffer. A long sound is decoded in the background, and the function returns false until it is ready.
bool TryDecodeIntoBuffer(SoundFile& recording, float lengthInSeconds) {
    if (recording.Buffer && !recording.Decoding) return true;
    if (!recording.Decoding)
        recording.Decoding =
            BackgroundJobs::Begin([path = recording.Path, channels = recording.Channels] { return DecodeSound(path, channels); });
    if (lengthInSeconds >= (BackgroundJobs::HasThreads ? MaxLengthOfAwaitedSound : MaxLengthOfAwaitedSound / 4) &&
        !recording.Decoding.IsDone())
        return false;
    const auto& samples = recording.Decoding.Get();
    if (!recording.Buffer) alGenBuffers(1, &recording.Buffer);
    recording.SoundBufferBytes = samples.size() * 2;
    if (!TryFillBuffer(recording, samples)) return false;
    recording.Decoding = {};
    return true;
}

bool IsPlaying(const std::shared_ptr<SoundFile>& recording) {
    const auto plays = [&](const PlayingSound& voice) { return voice.Source && voice.Clip->File == recording; };
    return std::ranges::any_of(SoundsWithoutOwner, plays) ||
           std::ranges::any_of(PlayingSounds, plays, &decltype(PlayingSounds)::value_type::second);
}
// Moves `heard` to the end of `DecodedFiles`, as the latest one. If all buffers together are too large, frees those of the oldest
// files that are not playing.
void UpdateSoundCache(const std::shared_ptr<SoundFile>& heard) {
    std::erase(DecodedFiles, heard);
    DecodedFiles.push_back(heard);
    size_t all = 0;
    for (const auto& recording : DecodedFiles) all += recording->SoundBufferBytes;
    std::erase_if(DecodedFiles, [&](const auto& recording) {
        if (all <= MaxCachedSoundBytes || IsPlaying(recording)) return false;
        all -= recording->SoundBufferBytes;
        recording->FreeSoundBuffer();
        return true;
    });
}

void ApplySetting(const PlayingSound& voice) {
    const auto& [volume, pitch, loops, side] = voice.Setting;
    const float x = std::clamp(side, -MaxPan, MaxPan);
    alSourcef(voice.Source, AL_GAIN, std::clamp(volume, 0.0f, 1.0f));
    alSourcef(voice.Source, AL_PITCH, std::clamp(pitch, 0.25f, 4.0f));
    alSourcei(voice.Source, AL_LOOPING, loops);
    alSource3f(voice.Source, AL_POSITION, x, 0, -std::sqrt(1 - x * x));
}
void TryToStart(PlayingSound& voice) {
    SoundFile& recording = *voice.Clip->File;
    if (voice.HasStarted) return;
    if (!OpenSoundDeviceIfNeeded() || (!recording.Buffer && !IsDownloaded(recording))) {
        voice.WasStartDelayed = true;
        return;
    }
    if (!TryDecodeIntoBuffer(recording, voice.Clip->Seconds)) return;
    alGenSources(1, &voice.Source);
    alSourcei(voice.Source, AL_SOURCE_RELATIVE, AL_TRUE);
    alSourcef(voice.Source, AL_ROLLOFF_FACTOR, 0);
    alSourcei(voice.Source, AL_BUFFER, static_cast<ALint>(recording.Buffer));
    voice.HasStarted = true;
    UpdateSoundCache(voice.Clip->File);
    ApplySetting(voice);
    // A delayed sound starts where it would have been by now. Loops, such as music and the crowd, start at their beginning.
    if (voice.WasStartDelayed && !voice.Setting.Loops) alSourcef(voice.Source, AL_SEC_OFFSET, voice.Position);
    if (!voice.IsPaused) alSourcePlay(voice.Source);
}
void FreeSource(PlayingSound& voice) {
    if (voice.Source) alDeleteSources(1, &voice.Source);
    voice.Source = 0;
}
#ifdef ALC_CONNECTED // browsers do not have this extension: they switch to another sound device on their own
// Closes a sound device that has disappeared, because headphones were unplugged or the system's sound server restarted.
// `TryToStart` then continues all sounds on the next device.
void CloseLostSoundDevice() {
    ALCcontext* context = alcGetCurrentContext();
    ALCint isConnected = 1;
    if (context) alcGetIntegerv(alcGetContextsDevice(context), ALC_CONNECTED, 1, &isConnected);
    if (isConnected) return;
    for (auto& [owner, voice] : PlayingSounds) {
        FreeSource(voice);
        voice.HasStarted = false;
        voice.WasStartDelayed = true;
    }
    for (PlayingSound& voice : SoundsWithoutOwner) FreeSource(voice);
    SoundsWithoutOwner.clear();
    for (const auto& recording : DecodedFiles) recording->FreeSoundBuffer();
    DecodedFiles.clear();
    CloseSoundDevice();
}
#else
void CloseLostSoundDevice() {}
#endif
PlayingSound* PlayingSoundOf(const void* owner) {
    const auto found = PlayingSounds.find(owner);
    return found == PlayingSounds.end() ? nullptr : &found->second;
}
} // namespace

size_t AudioClip::MemorySize() const { // 0 until the clip is first played, because it is decoded only then
    ALint bytes = 0;
    if (File && File->Buffer) alGetBufferi(File->Buffer, AL_SIZE, &bytes);
    return static_cast<size_t>(bytes);
}

void Speaker::Play(const void* owner, std::shared_ptr<const AudioClip> clip, const Setting& setting) {
    Stop(owner);
    if (!clip->File) return;
    SoundLog::OnPlay(owner, clip->File->Path, setting);
    PlayingSound& voice = PlayingSounds[owner];
    voice.Clip = std::move(clip);
    voice.Setting = setting;
    TryToStart(voice);
}
void Speaker::Change(const void* owner, const Setting& setting, float position) {
    SoundLog::OnChange(owner, setting);
    PlayingSound* voice = PlayingSoundOf(owner);
    if (!voice) return;
    voice->Setting = setting;
    voice->Position = position;
    if (voice->HasStarted) ApplySetting(*voice);
}
void Speaker::Pause(const void* owner, bool paused) {
    SoundLog::OnPause(owner, paused);
    PlayingSound* voice = PlayingSoundOf(owner);
    if (!voice) return;
    voice->IsPaused = paused;
    if (voice->HasStarted) paused ? alSourcePause(voice->Source) : alSourcePlay(voice->Source);
}
void Speaker::Stop(const void* owner) {
    SoundLog::OnStop(owner);
    if (PlayingSound* voice = PlayingSoundOf(owner)) FreeSource(*voice);
    PlayingSounds.erase(owner);
}
void Speaker::PlayToEndWithoutOwner(const void* owner) {
    SoundLog::ForgetSound(owner);
    if (PlayingSound* voice = PlayingSoundOf(owner); voice && voice->HasStarted)
        SoundsWithoutOwner.push_back(std::exchange(*voice, {}));
    PlayingSounds.erase(owner);
}
void Speaker::Update() {
    CloseLostSoundDevice();
    for (auto& [owner, voice] : PlayingSounds) TryToStart(voice);
    std::erase_if(SoundsWithoutOwner, [](PlayingSound& voice) {
        ALint state = 0;
        alGetSourcei(voice.Source, AL_SOURCE_STATE, &state);
        if (state == AL_PLAYING) return false;
        FreeSource(voice);
        return true;
    });
}

namespace {
// Finds the length in the first and last Ogg page. The Vorbis library would read most of the file, which is too slow for the
// hundreds of files that the game opens when it starts.
std::shared_ptr<AudioClip> ReadSoundHeader(const std::string& path) {
    std::ifstream in(path, std::ios::binary);
    std::array<char, 44> first{};
    in.read(first.data(), first.size());
    if (!in || std::memcmp(first.data(), "OggS", 4) != 0 || std::memcmp(&first[28], "\x01vorbis", 7) != 0) return nullptr;
    std::string last(1 << 14, '\0');
    in.seekg(0, std::ios::end);
    in.seekg(std::max<std::streamoff>(0, in.tellg() - static_cast<std::streamoff>(last.size())));
    in.read(last.data(), static_cast<std::streamsize>(last.size()));
    last.resize(static_cast<size_t>(in.gcount()));
    const size_t page = last.rfind("OggS");
    int32_t rate = 0;
    int64_t samples = 0;
    std::memcpy(&rate, &first[40], sizeof rate);
    if (page == std::string::npos || page + 14 > last.size() || rate <= 0) return nullptr;
    std::memcpy(&samples, &last[page + 6], sizeof samples);
    if (samples <= 0) return nullptr;
    const auto clip = std::make_shared<AudioClip>();
    clip->File = std::make_shared<SoundFile>();
    clip->File->Path = path;
    clip->File->Channels = first[39];
    clip->File->SampleRate = rate;
    clip->Seconds = static_cast<float>(static_cast<double>(samples) / rate);
    return clip;
}
} // namespace

std::shared_ptr<void> ReadAudioClip(const std::string& path) {
    if (auto clip = ReadSoundHeader(path)) return clip;
    OggVorbis_File file;
    if (ov_fopen(path.c_str(), &file) != 0) {
        Log::Write(LogLevel::Error, path + " holds no sound that can be read");
        return nullptr;
    }
    const vorbis_info& info = *ov_info(&file, -1);
    const auto clip = std::make_shared<AudioClip>();
    clip->File = std::make_shared<SoundFile>();
    clip->File->Path = path;
    clip->File->Channels = info.channels;
    clip->File->SampleRate = static_cast<int>(info.rate);
    clip->Seconds = static_cast<float>(ov_time_total(&file, -1));
    ov_clear(&file);
    return clip;
}

std::vector<int16_t> ReadSamples(const AudioClip& clip, int* channels, int* rate) {
    if (!clip.File) return {};
    if (channels) *channels = clip.File->Channels;
    if (rate) *rate = clip.File->SampleRate;
    return DecodeSound(clip.File->Path, clip.File->Channels).RunRemainingSlices();
}
