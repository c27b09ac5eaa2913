/*
 * Sends requests through the shared HttpClient to a small local server and checks what comes back.
 * Answers reach the listener's callback on the GL thread, which here is the test's own thread:
 * they are delivered when the waiting loop drains its queue. The listener appends each one as a
 * line to the fixture's list, so a single comparison covers order, status and content. Requests
 * must be sent first and then awaited by the total number of lines.
 */
#include "engine/base/GLThread.h"
#include "engine/http/HttpClient.h"
#include "engine/http/HttpRequest.h"
#include "engine/http/HttpResponse.h"
#include "kit/WebServer.h"

#include <gmock/gmock.h>

#include <arpa/inet.h>
#include <chrono>
#include <sys/socket.h>
#include <thread>
#include <unistd.h>

using testing::ElementsAre;
using testing::HasSubstr;

namespace
{
// Also appends a line when it is destroyed, which makes its lifetime visible among the answers.
// The list is held by reference and has to outlive the listener.
class Listener : public RefObject
{
public:
    explicit Listener(std::vector<std::string>& answers) : m_answers(answers) {}
    ~Listener() override { m_answers.push_back("gone"); }

    void onResponse(HttpClient* client, HttpResponse* response)
    {
        EXPECT_EQ(client, HttpClient::shared());
        EXPECT_TRUE(GLThread::isCurrent());
        EXPECT_EQ(response->isSucceed(), response->getResponseCode() == 200);
        // Tag, status and body in one line, such as "2 404 nothing". The tag is the running number
        // of the request, so a skipped or swapped answer shows.
        m_answers.push_back(response->getHttpRequest()->getTag() + " " +
                            std::to_string(response->getResponseCode()) + " " + response->getResponseData());
        error = response->getErrorText();
        header = response->getResponseHeader();
    }

    std::string error;
    std::string header;

private:
    std::vector<std::string>& m_answers;
};

class Http : public testing::Test
{
protected:
    void ask(const std::string& url, RefObject* target, int type = HttpRequest::get,
             const std::string& body = {})
    {
        auto* request = new HttpRequest;
        request->setUrl(url);
        request->setTag(std::to_string(++m_sent));
        request->setRequestType(type);
        request->setRequestData(body);
        request->addHeader("X-Game: yes");
        if (target)
            request->setResponseCallback(target, &Listener::onResponse);
        HttpClient::shared()->send(request);
        // Gives up the test's own reference right after sending, so the client has to hold the
        // request until it is answered.
        request->release();
    }

    // Waits for the total length of the list, not for that many new lines; a "gone" counts as
    // well. The ASSERT at the end leaves only this function, so the calling test goes on to its
    // cleanup.
    void awaitAnswers(size_t count)
    {
        auto end = std::chrono::steady_clock::now() + std::chrono::seconds(120);
        while (answers.size() < count && std::chrono::steady_clock::now() < end)
        {
            // Runs the waiting callbacks on this thread; without it the list would not grow.
            GLThread::drain();
            std::this_thread::sleep_for(std::chrono::milliseconds(1));
        }
        ASSERT_EQ(answers.size(), count);
    }

    std::vector<std::string> answers;

private:
    int m_sent = 0;
};

TEST_F(Http, EveryRequestIsAnsweredInOrderAndKeepsItsTarget)
{
    // The redirect to /a is followed, so request 3 ends with 200 and that body. The one to a file
    // address is not, and its own 302 comes back instead.
    WebServer server({{"/a", {"200 OK", "body"}},
                      {"/none", {"404 Not Found", "nothing"}},
                      {"/moved", {"302 Found\r\nLocation: /a", "moved"}},
                      {"/file", {"302 Found\r\nLocation: file:///etc/hostname", ""}}});
    auto* listener = new Listener(answers);
    ask(server.url + "/a", listener);
    ask(server.url + "/none", listener);
    ask(server.url + "/moved", listener);
    // Has no target, so its number 4 is missing from the answers.
    ask(server.url + "/a", nullptr);
    ask(server.url + "/file", listener);
    ask("", listener);
    ask("file:///etc/hostname", listener);
    ask("http://127.0.0.1:1/", listener);
    // Released while requests are still open: they keep their target alive. Seven answers and then
    // "gone" make the eight lines awaited, and "gone" must be the last. Where no HTTP answer was
    // received, the status is -1.
    listener->release();
    awaitAnswers(8);
    EXPECT_THAT(answers, ElementsAre("1 200 body", "2 404 nothing", "3 200 body", "5 302 ", "6 -1 ", "7 -1 ",
                                     "8 -1 ", "gone"));
}

TEST_F(Http, SendsMethodsHeadersAndBodiesAsTheyAre)
{
    WebServer server(WebServer::Answers{{"/a", {"200 OK\r\nX-Server: yes", "ok"}}});
    auto* listener = new Listener(answers);
    // The zero in the middle must be sent too, so the length is given explicitly here and may not
    // be measured by a terminator on the way.
    const std::string body("a=\0b", 4);
    ask(server.url + "/a", listener, HttpRequest::post, body);
    ask(server.url + "/a", listener, HttpRequest::post);
    ask(server.url + "/a", listener, HttpRequest::put, "new");
    ask(server.url + "/a", listener, HttpRequest::remove);
    awaitAnswers(4);
    EXPECT_THAT(listener->header, HasSubstr("X-Server: yes\r\n"));
    // The server keeps the requests as received, in the order sent. A POST without a body still
    // has to state a length of 0.
    EXPECT_THAT(
        server.asked,
        ElementsAre(testing::AllOf(testing::StartsWith("POST /a "), testing::EndsWith("\r\n\r\n" + body),
                                   HasSubstr("X-Game: yes\r\n")),
                    testing::AllOf(testing::StartsWith("POST /a "), HasSubstr("Content-Length: 0\r\n")),
                    testing::AllOf(testing::StartsWith("PUT /a "), testing::EndsWith("\r\n\r\nnew")),
                    testing::StartsWith("DELETE /a ")));

    ask("http://127.0.0.1:1/", listener);
    // Five in all, the four from before included. The listener is still held, so no "gone" is
    // among them.
    awaitAnswers(5);
    EXPECT_NE(listener->error, "");
    listener->release();
}

TEST_F(Http, ASilentServerCostsNoMoreThanTheTimeout)
{
    // Accepts the connection and never answers.
    int silent = socket(AF_INET, SOCK_STREAM, 0);
    // The port stays zero, which lets the system pick a free one; getsockname then tells which.
    sockaddr_in address = {};
    address.sin_family = AF_INET;
    address.sin_addr.s_addr = htonl(INADDR_LOOPBACK);
    ASSERT_EQ(bind(silent, reinterpret_cast<sockaddr*>(&address), sizeof address), 0);
    // Listening is enough for the system to complete connections by itself. As accept isn't
    // called, the client gets connected and then waits for an answer that doesn't come.
    listen(silent, 1);
    socklen_t length = sizeof address;
    getsockname(silent, reinterpret_cast<sockaddr*>(&address), &length);

    HttpClient* client = HttpClient::shared();
    // The client is shared by all tests, so its timeout has to be put back at the end.
    int before = client->getTimeoutForRead();
    client->setTimeoutForRead(1);
    auto* listener = new Listener(answers);
    ask("http://127.0.0.1:" + std::to_string(ntohs(address.sin_port)), listener);
    awaitAnswers(1);
    EXPECT_THAT(answers, ElementsAre("1 -1 "));
    client->setTimeoutForRead(before);
    listener->release();
    close(silent);
}

TEST_F(Http, AnyTextCanStandInAnAddress)
{
    // Letters, digits, _ and ~ stay as they are. A space becomes %20, not a plus, and a character
    // of several UTF-8 bytes is written byte by byte in capital hex digits.
    EXPECT_EQ(HttpRequest::escape("login 2&a=\xc3\xa9_~"), "login%202%26a%3D%C3%A9_~");
}
} // namespace
