#pragma once

#include <atomic>
#include <functional>
#include <memory>
#include <string>
#include <thread>

/**
 * Fetches, tests and unpacks one pack on a thread of its own. How it goes is told on the GL thread; a
 * delivery that was destroyed tells nothing more.
 */
class PackDelivery
{
public:
    enum Stage
    {
        failed, // it didn't come, isn't what was announced, or is no good as an archive
        downloaded,
        unpacked
    };
    struct Order
    {
        std::string url;
        std::string zip; // the download, which stays
        std::string md5;
        std::string root; // ends with a separator
    };

    /** On the GL thread. */
    PackDelivery(Order order, std::function<void(Stage)> tell);
    /** Gives up a running download. */
    ~PackDelivery();
    PackDelivery(const PackDelivery&) = delete;
    PackDelivery& operator=(const PackDelivery&) = delete;

    /** The address of a pack at the game's file service, such as "luaVersion=1.2". GL thread. */
    static std::string addressOf(const std::string& query);
    /** Blocks; any thread. */
    static bool unpack(const Order& order);

private:
    void run() const;
    void handBack(Stage stage) const;

    const Order m_order;
    const std::function<void(Stage)> m_tell;
    const std::shared_ptr<std::atomic<bool>> m_cancelled = std::make_shared<std::atomic<bool>>(false);
    std::thread m_thread;
};
