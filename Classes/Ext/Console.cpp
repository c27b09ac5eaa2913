/*
 * Serves a text console over TCP, where each line a client sends is looked up in a table of
 * commands and run. One thread does all the network reading: serve polls the sockets, readFrom
 * cuts the bytes into lines and handleLine runs them. Commands that touch engine state mostly post
 * their work to the GL thread, and answers from either thread go out through reply, which finds
 * the client by number under the worker's lock. Commands should be added before listening begins,
 * since addCommand takes no lock. Calling stop ends the thread, after which listening can start
 * anew.
 */
#include "Ext/Console.h"

#include "Ext/BuildRevision.h"
#include "Ext/CCCommonUtils.h"
#include "engine/base/GLThread.h"
#include "engine/base/Log.h"
#include "engine/director/Director.h"
#include "engine/draw/TextureCache.h"
#include "engine/files/CCFileUtils.h"
#include "engine/files/UserDefaults.h"
#include "engine/particle/ParticleSystem.h"
#include "model/GlobalData.h"

#include <arpa/inet.h>
#include <atomic>
#include <cstring>
#include <mutex>
#include <poll.h>
#include <sys/socket.h>
#include <thread>
#include <unistd.h>

namespace
{
// The backlog for listen: connections not yet accepted, not a limit on connected clients.
constexpr int waitingClients = 50;
constexpr int patience = 16; // milliseconds until the worker looks whether it shall end
// Serves twice: as the size of one read, and as the length at which a line without an end is cut.
constexpr size_t longestLine = 511;
constexpr std::string_view prompt = "> ";

/** With its last zero, by which clients tell the end of these texts. */
template <size_t size>
constexpr std::string_view withZero(const char (&text)[size])
{
    // The array's size includes the terminating zero: "ab" gives a view of three bytes, where a
    // view made from a pointer would have two.
    return {text, size};
}
constexpr std::string_view unknownCommand = withZero("Unknown command. Type 'help' for options\n");
constexpr std::string_view helpHeader = withZero("\nAvailable commands:\n");
constexpr std::string_view userDataHelp = "available config directives:\n\tset key value\n\tget key "
                                          "value\n\tclear key: set value is a empty string\n";

/** What single spaces part, without the white space around it. */
std::vector<std::string> split(std::string_view text)
{
    constexpr const char* whiteSpace = " \t\r\n\v\f";
    std::vector<std::string> pieces;
    // Two spaces in a row give an empty piece: "set  a\r" becomes "set", "" and "a". A space at
    // the very end adds none, and empty text gives no pieces.
    while (!text.empty())
    {
        const size_t end = std::min(text.find(' '), text.size());
        std::string_view piece = text.substr(0, end);
        piece.remove_prefix(std::min(piece.find_first_not_of(whiteSpace), piece.size()));
        // For a piece of white space alone, find_last_not_of gives npos, and npos + 1 wraps to 0,
        // which leaves it empty.
        piece = piece.substr(0, piece.find_last_not_of(whiteSpace) + 1);
        pieces.emplace_back(piece);
        // The last piece has no space after it, so end + 1 would go past the end, which
        // remove_prefix doesn't allow.
        text.remove_prefix(std::min(end + 1, text.size()));
    }
    return pieces;
}

const char* onOrOff(bool on)
{
    return on ? "on" : "off";
}

/** On the GL thread. */
std::string gameInfo()
{
    const GlobalData* global = GlobalData::shared();
    return CCCommonUtils::format(
        "App Version : %s\nXml Version : %s\nSVN %s\nPlayer UID : %s\nWritable Path : %s\n",
        global->appVersion.c_str(), global->xmlVersion.c_str(), buildRevision, global->playerInfo.uid.c_str(),
        CCFileUtils::shared()->getWritablePath().c_str());
}

void store(const std::string& key, const std::string& value)
{
    // The lambda holds copies, because it runs when the caller's strings may be gone.
    GLThread::post(
        [=]
        {
            UserDefaults::shared()->setText(key, value);
            UserDefaults::shared()->flush();
        });
}
} // namespace

/** Only the console's thread changes it, but `reply` looks up sockets from others. */
struct Console::Worker
{
    struct Client
    {
        int socket;
        std::string unread;
        // Set by the exit command instead of erasing the entry at once, as handleLine and readFrom
        // still use it. It is serve that closes the socket and erases.
        bool leaves = false;
    };

    int listener;
    std::thread thread;
    // Atomic because stop sets it from another thread while serve reads it without the lock.
    std::atomic<bool> ending = false;
    // Recursive because handleLine holds it while a command calls reply, which locks it again; a
    // plain mutex would block there.
    std::recursive_mutex lock;
    std::map<int, Client> clients; // by the order of their coming, as a socket's number is used again
    // Only counts up. If client 3 leaves and client 4 gets the same socket number, a late answer
    // for 3 finds no entry and doesn't reach 4.
    int lastClient = 0;
};

Console* Console::getInstance()
{
    // Only the pointer is static, so no destructor runs for the console when the process exits.
    static auto* console = new Console;
    return console;
}

Console::Console()
{
    addGameCommands();
}

Console::~Console()
{
    stop();
}

void Console::addCommand(const Command& command)
{
    // A command added under an existing name replaces the earlier one.
    m_commands[command.name] = command;
}

// Commands

void Console::addGameCommands()
{
    // Can use m_worker unchecked: callbacks run on the worker's thread, and stop joins that before
    // it drops the worker.
    addCommand({"exit", "Close connection to the console",
                [this](int client, const std::string&) { m_worker->clients.at(client).leaves = true; }});
    addCommand({"fps", "Turn on / off the FPS. Args: [on | off] ",
                [this](int client, const std::string& arguments)
                {
                    // The lambda takes the finished bool, not the text. Anything but "on" or
                    // "off", also nothing, asks for the present state.
                    if (arguments == "on" || arguments == "off")
                        GLThread::post([on = arguments == "on"] { Director::shared()->setDisplayStats(on); });
                    else
                        reply(client, CCCommonUtils::format("FPS is: %s\n",
                                                            onOrOff(Director::shared()->isDisplayStats())));
                }});
    addCommand({"help", "Print this message",
                [this](int client, const std::string&)
                {
                    reply(client, helpHeader);
                    // Lines up the help texts at tab stops eight wide: "fps" fills no whole stop
                    // and gets three tabs, "particle" fills one and gets two, and from 24 letters
                    // on there are none.
                    for (const auto& [name, command] : m_commands)
                        reply(client, '\t' + name +
                                          std::string(3 - std::min<size_t>(name.size() / 8, 3), '\t') +
                                          command.help + '\n');
                }});
    addCommand({"info", "Print game info string ", [this](int client, const std::string&) {
                    GLThread::post([this, client] { reply(client, gameInfo()); });
                }});
    addCommand({"particle", "Turn on / off the particle. Args: [on | off] ",
                [this](int client, const std::string& arguments)
                {
                    // The engine keeps the opposite, whether all are paused, so both the setting
                    // and the answer are turned round.
                    if (arguments == "on" || arguments == "off")
                        ParticleSystem::setAllPaused(arguments == "off");
                    else
                        reply(client, CCCommonUtils::format("particle is: %s\n",
                                                            onOrOff(!ParticleSystem::areAllPaused())));
                }});
    addCommand({"texture", "Flush or print the TextureCache info. Args: [flush | ] ",
                [this](int client, const std::string& arguments)
                {
                    // Neither form sends the client an answer of its own; it sees just the next
                    // prompt.
                    if (arguments == "flush")
                        GLThread::post([] { TextureCache::shared()->removeAllTextures(); });
                    else if (arguments.empty())
                        GLThread::post([] { TextureCache::shared()->dumpCachedTextureInfo(); });
                    else
                        reply(client, "Unsupported argument: '" + arguments +
                                          "'. Supported arguments: 'flush' or nothing");
                }});
    addCommand({"userdata", "Set user data config",
                [this](int client, const std::string& arguments) { changeUserData(client, arguments); }});
    addCommand({"version", "Print version string ", [this](int client, const std::string&) {
                    reply(client, Director::getVersion() + std::string("\n"));
                }});
}

// An answer to "get" comes from the GL thread, after the prompt that handleLine sends, so it
// carries a prompt of its own.
void Console::changeUserData(int client, const std::string& arguments)
{
    if (arguments == "help" || arguments == "-h")
    {
        reply(client, userDataHelp);
        return;
    }
    const std::vector<std::string> pieces = split(arguments);
    // A bare "userdata" has no pieces, and pieces[0] below needs one.
    if (pieces.empty())
        return;
    const std::string& what = pieces[0];
    const std::string key = pieces.size() > 1 ? pieces[1] : "";
    // Only an unknown directive is answered with an error; a wrong number of pieces is dropped
    // silently. "set name Bob" has three pieces and is stored, while "set name Big Bob" has four
    // and changes nothing, so a value can't contain spaces.
    if (what != "set" && what != "get" && what != "clear")
        reply(client,
              "Unsupported argument: '" + arguments + "'. Supported arguments: 'set' or 'get' or 'clear'\n");
    else if (key.empty() || pieces.size() != (what == "set" ? 3 : 2))
        return;
    else if (what == "clear")
        store(key, "");
    else if (what == "get")
        GLThread::post([=, this]
                       { reply(client, UserDefaults::shared()->getText(key) + '\n' + std::string(prompt)); });
    else if (!pieces[2].empty())
        store(key, pieces[2]);
}

// The connection

bool Console::listenOnTCP(int port)
{
    // Who connects can read and change the saved account: nobody from outside may.
    sockaddr_in address = {};
    address.sin_family = AF_INET;
    address.sin_port = htons(static_cast<uint16_t>(port));
    address.sin_addr.s_addr = htonl(INADDR_LOOPBACK);
    const int listener = socket(AF_INET, SOCK_STREAM | SOCK_CLOEXEC, 0);
    const int reuse = 1;
    // Lets bind succeed soon after a stop, while old connections on the port still linger in the
    // system.
    setsockopt(listener, SOL_SOCKET, SO_REUSEADDR, &reuse, sizeof reuse);
    // If socket failed, listener is -1 and bind fails too, so this one branch covers all three
    // calls.
    if (bind(listener, reinterpret_cast<const sockaddr*>(&address), sizeof address) != 0 ||
        listen(listener, waitingClients) != 0)
    {
        // Logged before close, which could change errno.
        LOG_WARN("net_listen: %s", strerror(errno));
        close(listener);
        return false;
    }
    LOG_INFO("Console: listening on  127.0.0.1 : %d", port);
    if (listenOnFileDescriptor(listener))
        return true;
    // A refused listener still belongs to the caller; once accepted, serve closes it.
    close(listener);
    return false;
}

bool Console::listenOnFileDescriptor(int socket)
{
    if (m_worker)
    {
        LOG_WARN("Console already started. 'stop' it before calling 'listen' again");
        return false;
    }
    m_worker = std::make_unique<Worker>();
    // Must be set before the thread starts, since serve reads it straight away.
    m_worker->listener = socket;
    m_worker->thread = std::thread(&Console::serve, this);
    return true;
}

void Console::stop()
{
    if (!m_worker)
        return;
    // The order matters: serve uses m_worker up to its last line, so the worker may go only after
    // the join. A command's callback must not call this directly, for the thread would wait for
    // itself.
    m_worker->ending = true;
    m_worker->thread.join();
    m_worker = nullptr;
}

void Console::reply(int client, std::string_view text)
{
    // An answer posted to the GL thread can come due after the console was stopped.
    if (!m_worker)
        return;
    // Held through the send, so that serve can't close the socket in between.
    const std::lock_guard guard(m_worker->lock);
    // What doesn't fit into the socket's buffer is lost. MSG_NOSIGNAL keeps a closed connection
    // from ending the process with SIGPIPE.
    const auto found = m_worker->clients.find(client);
    // One who doesn't read must not hold up the game.
    if (found != m_worker->clients.end())
        send(found->second.socket, text.data(), text.size(), MSG_NOSIGNAL | MSG_DONTWAIT);
}

void Console::serve()
{
    auto& clients = m_worker->clients;
    while (!m_worker->ending)
    {
        // Built anew each round: the listener first, then the clients in the order of the map, on
        // which the walk below relies.
        std::vector<pollfd> ready{{m_worker->listener, POLLIN, 0}};
        for (const auto& [id, client] : clients)
            ready.push_back({client.socket, POLLIN, 0});
        // Covers the timeout and an interrupted poll; both lead back to the check of ending.
        if (poll(ready.data(), ready.size(), patience) <= 0)
            continue;
        auto next = ready.begin() + 1;
        for (auto client = clients.begin(); client != clients.end();)
        {
            // The step to the next entry happens once per client, whatever the rest gives. A
            // hang-up also sets revents, and readFrom then finds the end of the connection.
            if ((next++)->revents == 0 || readFrom(client->first))
            {
                ++client;
                continue;
            }
            const std::lock_guard guard(m_worker->lock);
            close(client->second.socket);
            client = clients.erase(client);
        }
        // Comes after the walk, as a client added earlier would have no entry in ready.
        if (ready[0].revents != 0)
            welcome();
    }
    const std::lock_guard guard(m_worker->lock);
    for (const auto& [id, client] : clients)
        close(client.socket);
    clients.clear();
    close(m_worker->listener);
}

void Console::welcome()
{
    const int socket = accept4(m_worker->listener, nullptr, nullptr, SOCK_CLOEXEC);
    if (socket < 0)
        return;
    const int client = ++m_worker->lastClient;
    {
        const std::lock_guard guard(m_worker->lock);
        m_worker->clients[client] = {socket, {}};
    }
    reply(client, prompt);
}

/** False when the client leaves. */
bool Console::readFrom(int client)
{
    Worker::Client& from = m_worker->clients.at(client);
    char bytes[longestLine];
    const ssize_t count = recv(from.socket, bytes, sizeof bytes, MSG_DONTWAIT);
    // Zero means that the other side has closed. Of the errors, only "nothing there yet" and an
    // interruption keep the client.
    if (count <= 0)
        return count < 0 && (errno == EAGAIN || errno == EINTR);
    from.unread.append(bytes, static_cast<size_t>(count));
    for (;;)
    {
        // Looks for a line's end in the first 511 bytes only. With 600 bytes and no end among
        // those, the first 511 are handled as a line and 89 wait. With an end at position 4, four
        // bytes are the line and five are erased. The loop goes on because one read can bring
        // several lines.
        const size_t end = from.unread.substr(0, longestLine).find('\n');
        if (end == std::string::npos && from.unread.size() < longestLine)
            return true;
        const std::string line = from.unread.substr(0, std::min(end, longestLine));
        from.unread.erase(0, end == std::string::npos ? longestLine : end + 1);
        if (!handleLine(client, line))
            return false;
    }
}

/** False when the client leaves. */
bool Console::handleLine(int client, std::string_view line)
{
    // What the GL thread has to say comes after the prompt.
    const std::lock_guard guard(m_worker->lock);
    const std::vector<std::string> pieces = split(line);
    // A space at the start makes the first piece empty, so " help" is not found. A lone "\r", the
    // empty line of clients that send CR LF, isn't found either but gets only the prompt.
    const auto command = m_commands.find(pieces.empty() ? "" : pieces[0]);
    if (command != m_commands.end())
    {
        std::string arguments;
        // Joins the trimmed pieces with single spaces, so "fps on\r" passes exactly "on", which
        // the commands compare.
        for (size_t i = 1; i < pieces.size(); ++i)
            arguments += (i > 1 ? " " : "") + pieces[i];
        command->second.callback(client, arguments);
    }
    else if (line != "\r")
    {
        reply(client, unknownCommand);
    }
    // Looked up after the callback, which may have set it; one who leaves gets no further prompt.
    if (m_worker->clients.at(client).leaves)
        return false;
    reply(client, prompt);
    return true;
}
