/*
 * Streams one piece of music through a ring of small OpenAL buffers. A thread takes back the
 * buffers that have played, fills and queues free ones, and starts the source once there is
 * nothing more to fill. The other methods only set flags or source state under the lock and wake
 * the thread, which ends by itself when the file is read and all buffers have come back.
 */
#include "engine/audio/MusicStream.h"

#include <AL/al.h>

namespace
{
constexpr size_t bufferCount = 10;
constexpr double bufferSeconds = 0.2;
// Half of a buffer's 0.2 seconds, so a played one is soon refilled while up to nine others wait.
constexpr std::chrono::milliseconds checkInterval{100};

ALint get(ALuint source, ALenum what)
{
    ALint value = 0;
    alGetSourcei(source, what, &value);
    return value;
}
} // namespace

MusicStream::MusicStream(std::unique_ptr<SoundFile> file, bool loop, float volume)
    : m_file(std::move(file)), m_loop(loop), m_buffers(bufferCount)
{
    alGenSources(1, &m_source);
    alGenBuffers(bufferCount, m_buffers.data());
    m_free = m_buffers;
    setVolume(volume);
    m_thread = std::thread([this] { run(); });
}

MusicStream::~MusicStream()
{
    {
        // Set under the lock, so that the wake-up can't fall between the thread's check and its
        // wait and be lost.
        std::lock_guard lock(m_lock);
        m_isStopped = true;
    }
    m_wake.notify_one();
    m_thread.join();
    alDeleteSources(1, &m_source);
    alDeleteBuffers(bufferCount, m_buffers.data());
}

void MusicStream::pause()
{
    std::lock_guard lock(m_lock);
    m_isPaused = true;
    alSourcePause(m_source);
}

void MusicStream::resume()
{
    {
        std::lock_guard lock(m_lock);
        m_isPaused = false;
        // A source that has not begun is left alone: run() starts it when its buffers are full.
        if (get(m_source, AL_SOURCE_STATE) == AL_PAUSED)
            alSourcePlay(m_source);
    }
    m_wake.notify_one();
}

bool MusicStream::isPlaying() const
{
    std::lock_guard lock(m_lock);
    return !m_isPaused && !m_hasEnded;
}

bool MusicStream::isAhead()
{
    m_wake.notify_one();
    std::lock_guard lock(m_lock);
    return m_isPaused || m_hasEnded ||
           ((m_isRead || m_free.empty()) && get(m_source, AL_SOURCE_STATE) == AL_PLAYING &&
            get(m_source, AL_BUFFERS_PROCESSED) == 0);
}

void MusicStream::setVolume(float volume)
{
    alSourcef(m_source, AL_GAIN, volume);
}

void MusicStream::run()
{
    std::unique_lock lock(m_lock);
    while (!m_isStopped && !m_hasEnded)
    {
        takeBackPlayed();
        if (!m_isRead && !m_free.empty())
        {
            const ALuint buffer = m_free.back();
            // Decoding runs without the lock, so pause() or isPlaying() need not wait for it. The
            // buffer stays in m_free meanwhile, which no other thread changes.
            lock.unlock();
            const bool isFilled = fill(buffer);
            lock.lock();
            m_isRead = !isFilled;
            if (isFilled)
            {
                m_free.pop_back();
                alSourceQueueBuffers(m_source, 1, &buffer);
            }
        }
        else if (m_free.size() == bufferCount)
            m_hasEnded = true;
        else if (m_isPaused)
            m_wake.wait(lock);
        else
        {
            if (get(m_source, AL_SOURCE_STATE) == AL_INITIAL)
                alSourcePlay(m_source);
            m_wake.wait_for(lock, checkInterval);
        }
    }
}

bool MusicStream::fill(unsigned buffer)
{
    if (m_file->readInto(buffer, bufferSeconds))
        return true;
    if (!m_loop)
        return false;
    m_file->rewind();
    return m_file->readInto(buffer, bufferSeconds);
}

void MusicStream::takeBackPlayed()
{
    // Asked before the buffers are taken off. A source that ran dry is rewound to its initial
    // state, and run() then starts it again once the buffers are refilled.
    const bool hasRunDry = get(m_source, AL_SOURCE_STATE) == AL_STOPPED;
    for (ALint played = get(m_source, AL_BUFFERS_PROCESSED); played > 0; --played)
    {
        ALuint buffer = 0;
        alSourceUnqueueBuffers(m_source, 1, &buffer);
        m_free.push_back(buffer);
    }
    if (hasRunDry) // what is queued on a stopped source counts as played
        alSourceRewind(m_source);
}
