/*
 * Two worker threads take loads from one queue, oldest first, and read the files outside the lock.
 * A load is shared between its caller and the queue; m_isBegun decides whether a worker or a
 * caller of await() reads it, and whoever comes second returns from read() at once. m_isDone then
 * tells waiting threads that the result can be used.
 */
#include "engine/draw/PictureLoad.h"

#include <array>
#include <condition_variable>
#include <deque>
#include <mutex>
#include <thread>

class PictureLoad::Workers
{
public:
    Workers()
    {
        for (std::thread& thread : m_threads)
            thread = std::thread([this] { run(); });
    }
    ~Workers()
    {
        {
            const std::lock_guard lock(m_lock);
            m_quit = true;
        }
        m_wake.notify_all();
        for (std::thread& thread : m_threads)
            thread.join();
    }

    void add(std::shared_ptr<PictureLoad> load)
    {
        {
            const std::lock_guard lock(m_lock);
            m_loads.push_back(std::move(load));
        }
        m_wake.notify_one();
    }

private:
    void run()
    {
        std::unique_lock lock(m_lock);
        while (true)
        {
            m_wake.wait(lock, [this] { return m_quit || !m_loads.empty(); });
            if (m_quit)
                return;
            std::shared_ptr<PictureLoad> load = std::move(m_loads.front());
            m_loads.pop_front();
            lock.unlock();
            // A count of 1 is the worker's own pointer: with no callback either, nobody can ask
            // for this picture any more, so the read is saved.
            if (load->m_done || load.use_count() > 1)
                load->read();
            if (load->m_done)
                std::exchange(load->m_done, nullptr)(load);
            load = nullptr;
            lock.lock();
        }
    }

    std::mutex m_lock;
    std::condition_variable m_wake;
    std::deque<std::shared_ptr<PictureLoad>> m_loads;
    bool m_quit = false;
    // More would hold more pixels at a time.
    std::array<std::thread, 2> m_threads;
};

std::shared_ptr<PictureLoad> PictureLoad::begin(const std::string& path, Done done)
{
    static Workers workers;
    auto load = std::make_shared<PictureLoad>();
    load->m_path = path;
    load->m_done = std::move(done);
    workers.add(load);
    return load;
}

void PictureLoad::read()
{
    if (m_isBegun.exchange(true))
        return;
    // m_isRead and the picture are written before m_isDone, whose atomic store makes them visible
    // to a thread that sees it true in await().
    m_isRead = m_picture.load(m_path);
    m_isDone = true;
    m_isDone.notify_all();
}

PictureFile* PictureLoad::await()
{
    read();
    m_isDone.wait(false);
    return m_isRead ? &m_picture : nullptr;
}
