/*
 * Talks to the running Console over real loopback sockets, as a person with a terminal would. The
 * fixture opens a listening socket and hands it to the console, and its shared address tells each
 * Terminal where to connect. A test types a line, then lets frames run until the expected bytes
 * have arrived. Answers are compared byte by byte, prompt and zero bytes included, so every answer
 * has to be read before the next line is typed.
 */
#include "Ext/Console.h"
#include "engine/director/Director.h"
#include "engine/files/UserDefaults.h"
#include "engine/particle/ParticleSystem.h"
#include "kit/Screen.h"
#include "model/GlobalData.h"

#include <netinet/in.h>
#include <poll.h>
#include <sys/socket.h>
#include <unistd.h>

using namespace std::string_literals;

namespace
{
// The s suffix keeps the zero byte at the end, which the console really sends; a plain literal
// would stop before it.
const std::string unknown = "Unknown command. Type 'help' for options\n\0"s;

/** A developer at a terminal. */
class Terminal
{
public:
    explicit Terminal(const sockaddr_in& address) : m_socket(socket(AF_INET, SOCK_STREAM, 0))
    {
        EXPECT_EQ(connect(m_socket, reinterpret_cast<const sockaddr*>(&address), sizeof address), 0);
    }
    ~Terminal() { close(m_socket); }
    Terminal(const Terminal&) = delete;
    Terminal& operator=(const Terminal&) = delete;

    void type(const std::string& text)
    {
        // MSG_NOSIGNAL turns a write to a closed connection into a failed expectation, where
        // SIGPIPE would end the whole test program.
        EXPECT_EQ(send(m_socket, text.data(), text.size(), MSG_NOSIGNAL), static_cast<ssize_t>(text.size()));
    }
    /** What has come since the last time; true when it ends the connection. */
    bool listen(std::string& heard)
    {
        // A timeout of 0 means that this never waits, so the caller can run another frame between
        // two looks.
        pollfd ready{m_socket, POLLIN, 0};
        while (poll(&ready, 1, 0) > 0)
        {
            char bytes[4096];
            const ssize_t count = recv(m_socket, bytes, sizeof bytes, 0);
            // 0 is an orderly close and -1 an error such as a reset; both count as the end.
            if (count <= 0)
                return true;
            heard.append(bytes, static_cast<size_t>(count));
        }
        return false;
    }

private:
    int m_socket;
};
} // namespace

class ConsoleTest : public Screen
{
protected:
    void SetUp() override
    {
        Screen::SetUp();
        const int listener = socket(AF_INET, SOCK_STREAM, 0);
        // The port stays 0, so the system picks a free one. getsockname then writes it into
        // address, where the terminals find it.
        address.sin_family = AF_INET;
        address.sin_addr.s_addr = htonl(INADDR_LOOPBACK);
        socklen_t size = sizeof address;
        ASSERT_EQ(bind(listener, reinterpret_cast<sockaddr*>(&address), size), 0);
        ASSERT_EQ(getsockname(listener, reinterpret_cast<sockaddr*>(&address), &size), 0);
        ASSERT_EQ(::listen(listener, 5), 0);
        ASSERT_TRUE(Console::getInstance()->listenOnFileDescriptor(listener));
    }
    void TearDown() override
    {
        Console::getInstance()->stop();
        // The commands under test switch these for the whole process, so they are put back for the
        // next test.
        ParticleSystem::setAllPaused(false);
        Director::shared()->setDisplayStats(false);
        Screen::TearDown();
    }
    /** Frames run until exactly this has been answered. */
    void expect(Terminal& terminal, const std::string& answer)
    {
        std::string heard;
        // Enough bytes or a closed connection ends the wait. Surplus bytes fail the comparison
        // here or turn up in the next answer.
        await([&] { return terminal.listen(heard) || heard.size() >= answer.size(); });
        EXPECT_EQ(heard, answer);
    }

    sockaddr_in address = {};
};

TEST_F(ConsoleTest, CommandsAreAnsweredLineByLine)
{
    GlobalData::shared()->playerInfo.uid = "100200";
    Terminal terminal(address);
    expect(terminal, "> ");
    // The order matters: "particle" reports what "particle off" has set, and the first "userdata
    // get" runs before a value is stored. The line of 600 letters is answered as two unknown
    // commands. A bare "\n" is unknown too, while "\r\n" only brings a new prompt.
    const std::pair<std::string, std::string> lines[] = {
        {"fps\n", "FPS is: off\n> "},
        {"particle off\r\n", "> "},
        {"particle\r\n", "particle is: off\n> "},
        {"texture all\n", "Unsupported argument: 'all'. Supported arguments: 'flush' or nothing> "},
        {"userdata set console_test\n", "> "},
        {"userdata get console_test\n", "> \n> "},
        {"userdata set console_test 17\n", "> "},
        {"userdata get console_test\n", "> 17\n> "},
        {"userdata clear console_test\n", "> "},
        {"userdata drop it\n",
         "Unsupported argument: 'drop it'. Supported arguments: 'set' or 'get' or 'clear'\n> "},
        {"version\n", Director::getVersion() + "\n> "s},
        {"dance\n", unknown + "> "},
        {"\n", unknown + "> "},
        {"\r\n", "> "},
        {std::string(600, 'x') + "\n", unknown + "> " + unknown + "> "},
        {"help\n", "\nAvailable commands:\n\0"
                   "\texit\t\t\tClose connection to the console\n"
                   "\tfps\t\t\tTurn on / off the FPS. Args: [on | off] \n"
                   "\thelp\t\t\tPrint this message\n"
                   "\tinfo\t\t\tPrint game info string \n"
                   "\tparticle\t\tTurn on / off the particle. Args: [on | off] \n"
                   "\ttexture\t\t\tFlush or print the TextureCache info. Args: [flush | ] \n"
                   "\tuserdata\t\tSet user data config\n"
                   "\tversion\t\t\tPrint version string \n> "s},
    };
    for (const auto& [line, answer] : lines)
    {
        terminal.type(line);
        expect(terminal, answer);
    }
    // A cleared key reads as empty text, not as the default "none".
    EXPECT_EQ(UserDefaults::shared()->getText("console_test", "none"), "");

    terminal.type("fps on\n");
    expect(terminal, "> ");
    // Awaited instead of checked at once, since the prompt may arrive before the display has
    // changed.
    await([] { return Director::shared()->isDisplayStats(); });
}

TEST_F(ConsoleTest, ClientsComeAndGoWithoutTheOthers)
{
    Terminal staying(address);
    expect(staying, "> ");
    {
        Terminal silent(address);
        expect(silent, "> ");
        silent.type("half a li"); // nobody waits for the rest
    }
    Terminal leaving(address);
    expect(leaving, "> ");
    // Both commands go out in one piece; "help" must stay unanswered because "exit" has already
    // ended the connection.
    leaving.type("exit\nhelp\n");
    std::string last;
    await([&] { return leaving.listen(last); });
    EXPECT_EQ(last, "");
    staying.type("version\n");
    expect(staying, Director::getVersion() + "\n> "s);
    // A console that is already listening refuses a second start.
    EXPECT_FALSE(Console::getInstance()->listenOnTCP(0));
}
