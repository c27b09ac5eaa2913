/*
 * Decodes an Ogg Vorbis file that is held whole in memory. open() reads the content and gives the
 * decoder callbacks that walk through it with m_place; readInto() then turns the next stretch into
 * 16-bit samples in an OpenAL buffer, going on where the last call stopped. The object must stay
 * at its address while open, as the callbacks hold a pointer to it.
 */
#include "engine/audio/SoundFile.h"

#include "engine/base/Log.h"
#include "engine/files/CCFileUtils.h"

#include <AL/al.h>
#include <cstring>
#include <vector>
#define OV_EXCLUDE_STATIC_CALLBACKS
#include <vorbis/vorbisfile.h>

SoundFile::SoundFile() : m_decoder(new OggVorbis_File) {}

SoundFile::~SoundFile()
{
    // The decoder's struct is not initialised by the constructor, so it may be cleared only after
    // a successful open.
    if (m_isOpen)
        ov_clear(m_decoder.get());
}

std::unique_ptr<SoundFile> SoundFile::open(const std::string& name)
{
    std::unique_ptr<SoundFile> sound(new SoundFile);
    if (!CCFileUtils::shared()->readFile(name, sound->m_content))
        return nullptr;
    ov_callbacks fromMemory{};
    fromMemory.read_func = [](void* to, size_t size, size_t count, void* file)
    {
        auto* self = static_cast<SoundFile*>(file);
        // The subtraction can't wrap round: reading and seeking both keep m_place within the
        // content.
        const size_t bytes = std::min(size * count, self->m_content.size() - self->m_place);
        memcpy(to, self->m_content.data() + self->m_place, bytes);
        self->m_place += bytes;
        return bytes / size;
    };
    fromMemory.seek_func = [](void* file, ogg_int64_t offset, int from)
    {
        auto* self = static_cast<SoundFile*>(file);
        const auto size = static_cast<ogg_int64_t>(self->m_content.size());
        const auto place = static_cast<ogg_int64_t>(self->m_place);
        const ogg_int64_t target = offset + (from == SEEK_SET ? 0 : from == SEEK_CUR ? place : size);
        // The end itself is a valid place, which the decoder seeks to when it measures the file.
        if (target < 0 || target > size)
            return -1;
        self->m_place = static_cast<size_t>(target);
        return 0;
    };
    fromMemory.tell_func = [](void* file)
    { return static_cast<long>(static_cast<SoundFile*>(file)->m_place); };

    sound->m_isOpen = ov_open_callbacks(sound.get(), sound->m_decoder.get(), nullptr, 0, fromMemory) == 0;
    const vorbis_info* info = sound->m_isOpen ? ov_info(sound->m_decoder.get(), -1) : nullptr;
    // More than two channels are refused because readInto() knows only the mono and stereo
    // formats.
    if (!info || info->channels > 2 || ov_pcm_total(sound->m_decoder.get(), -1) <= 0)
    {
        LOG_WARN("no sound in the file \"%s\"", name.c_str());
        return nullptr;
    }
    sound->m_channels = info->channels;
    sound->m_rate = static_cast<int>(info->rate);
    return sound;
}

bool SoundFile::readInto(unsigned buffer, double seconds)
{
    constexpr size_t step = 4096;
    const size_t frame = sizeof(int16_t) * static_cast<size_t>(m_channels);
    // In bytes: 0.2 seconds of stereo at 44100 Hz are 0.2 * 44100 * 4 = 35280. The loop stops at
    // the first read that reaches this, so it may go over by less than one step. Infinity reads to
    // the end.
    const double wanted = seconds * m_rate * static_cast<double>(frame);
    std::vector<char> bytes; // grows with what is there, whatever length the file claims to have
    size_t filled = 0;
    while (static_cast<double>(filled) < wanted)
    {
        bytes.resize(filled + step);
        const long got = ov_read(m_decoder.get(), bytes.data() + filled, step, 0, 2, 1, nullptr);
        if (got > 0)
            filled += static_cast<size_t>(got);
        else if (got != OV_HOLE) // behind a hole the sound goes on
            break;
    }
    // OpenAL takes whole frames only, so a cut-off one at the end is dropped.
    filled -= filled % frame;
    if (filled == 0)
        return false;
    alBufferData(buffer, m_channels == 1 ? AL_FORMAT_MONO16 : AL_FORMAT_STEREO16, bytes.data(),
                 static_cast<ALsizei>(filled), m_rate);
    return true;
}

void SoundFile::rewind()
{
    ov_pcm_seek(m_decoder.get(), 0);
}
