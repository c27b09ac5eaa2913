#pragma once

#include "engine/audio/SoundFile.h"

#include <condition_variable>
#include <mutex>
#include <thread>
#include <vector>

/** Music that plays from now on. A thread decodes it two seconds ahead, so that no frame waits for it. */
class MusicStream
{
public:
    MusicStream(std::unique_ptr<SoundFile> file, bool loop, float volume);
    ~MusicStream();

    void pause();
    void resume();
    bool isPlaying() const;
    /** Whether all is decoded that can be; asked by who lets time pass faster than it does. */
    bool isAhead();
    void setVolume(float volume);

private:
    void run();
    bool fill(unsigned buffer);
    void takeBackPlayed();

    const std::unique_ptr<SoundFile> m_file;
    const bool m_loop;
    unsigned m_source = 0;
    std::vector<unsigned> m_buffers;

    mutable std::mutex m_lock; // for what follows, and for the source's state
    std::condition_variable m_wake;
    std::vector<unsigned> m_free; // those of the buffers that nothing waits in
    bool m_isRead = false;        // up to the end
    bool m_isPaused = false;
    bool m_hasEnded = false;
    bool m_isStopped = false;
    std::thread m_thread;
};
