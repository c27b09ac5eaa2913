#pragma once

#include "engine/draw/PictureFile.h"

#include <atomic>
#include <functional>
#include <memory>

/**
 * A picture file on its way. Workers read them in the order of the calls, and leave out those that nobody
 * waits for any more.
 */
class PictureLoad
{
public:
    using Done = std::function<void(std::shared_ptr<PictureLoad>)>;

    /** `done` is called on the worker, and counts as waiting. */
    static std::shared_ptr<PictureLoad> begin(const std::string& path, Done done = nullptr);

    bool isDone() const { return m_isDone; }
    /**
     * What was read, null when the file is missing or damaged. Waits for the worker; where none has begun,
     * the calling thread reads the file itself.
     */
    PictureFile* await();

private:
    class Workers;
    void read();

    std::string m_path;
    Done m_done;
    PictureFile m_picture;
    bool m_isRead = false;
    std::atomic<bool> m_isBegun = false;
    std::atomic<bool> m_isDone = false;
};
