/*
 * Runs the picture cache, the nodes that show web pictures and the HTTP client against a small web
 * server inside the test. The picture tests share a fixture that holds the address, the expected
 * cache file and a list of answers; a Viewer writes into that list what it is told and, when it
 * dies, that it is gone. The gateway tests send numbered requests through a Gateway and compare
 * its notes. Downloads take their own time, so a test asks first and then waits for the expected
 * number of answers.
 */
#include "Ext/GUI/ZVHeadImgNode.h"
#include "Ext/LoadWebImg.h"
#include "Ext/MD5.h"
#include "Ext/ZVHttpClient.h"
#include "Ext/ZVUrlImage.h"
#include "Ext/ZVUrlImageCache.h"
#include "controller/UploadImageController.h"
#include "engine/action/CallActions.h"
#include "engine/base/BoxedValue.h"
#include "engine/base/Clock.h"
#include "engine/files/CCFileUtils.h"
#include "engine/node/Scene.h"
#include "kit/Screen.h"
#include "kit/WebServer.h"

#include <ctime>
#include <filesystem>
#include <gmock/gmock.h>
#include <sys/stat.h>

using testing::AllOf;
using testing::ElementsAre;
using testing::HasSubstr;
using testing::IsEmpty;

namespace
{
// Gives the encoded bytes that a web server would send, by saving raw pixels to a file and reading
// it back. Each pixel takes four bytes, so 6 by 4 needs 96.
std::string pngOf(int width, int height)
{
    const std::vector<unsigned char> pixels(static_cast<size_t>(width * height * 4), 90);
    Image image;
    image.initWithPixels(pixels.data(), width, height, true);
    const std::string path = CCFileUtils::shared()->getWritablePath() + "made.png";
    image.saveToFile(path);
    return CCFileUtils::shared()->readFile(path);
}

/** Waits for pictures; "none" stands for one that could not be had. */
class Viewer : public RefObject
{
public:
    // Keeps only a reference, so the list must outlive the viewer, whose destructor still writes
    // into it.
    explicit Viewer(std::vector<std::string>& seen) : m_seen(seen) {}
    ~Viewer() override { m_seen.emplace_back("gone"); }

    void onPicture(RefObject* path)
    {
        auto* text = dynamic_cast<BoxedText*>(path);
        m_seen.push_back(text ? text->toText() : "none");
        // The address is taken out before the load starts, because a cached picture is answered
        // inside that call; with the text still set, each answer would ask again without end.
        if (!again.empty())
            ZVUrlImageCache::shared()->loadImageAsync(std::exchange(again, ""), callback());
    }
    ObjectCallback* callback() { return ObjectCallback::create(this, &Viewer::onPicture); }

    std::string again; // asked for from inside the next answer

private:
    std::vector<std::string>& m_seen;
};

class WebPictures : public Screen
{
protected:
    ~WebPictures() override { std::filesystem::remove(path); }

    void load(Viewer* viewer) { ZVUrlImageCache::shared()->loadImageAsync(url, viewer->callback()); }

    // The order of these members matters: url needs the running server, and path needs the
    // finished url.
    WebServer server{WebServer::Answers{{"/face", {"200 OK", pngOf(6, 4)}}, {"/page", {"200 OK", "<html>"}}}};
    const std::string url = server.url + "/face";
    const std::string path = CCFileUtils::shared()->getWritablePath() + "cache_" + MD5(url).toString();
    std::vector<std::string> seen;
};

/** Notes the answers of the game's web gateway. */
class Gateway : public RefObject
{
public:
    void onAnswer(ZVHttpClient* client, ZVHttpResponse* response)
    {
        answers.push_back(response->getRequest()->getTag() + " " +
                          std::to_string(response->getResponseCode()) + " " + response->getResponseData());
        EXPECT_EQ(response->isSucceed(), response->getResponseCode() == 200);
        // An error text comes only when no HTTP answer was had: a 404 is no success, yet its error
        // text is empty.
        EXPECT_EQ(response->getErrorText().empty(), response->getResponseCode() > 0);
        waiting.push_back(client->getRequestQueueSize());
    }
    void send(const std::string& url, int type = HttpRequest::get, const std::string& file = {})
    {
        const CCSafeObject<ZVHttpRequest> request = new ZVHttpRequest;
        // The safe pointer holds a reference of its own, so the one from new is given back here.
        request->release();
        request->setUrl(url);
        request->setRequestType(type);
        request->setTag(std::to_string(++m_sent));
        request->setRequestData("the body");
        request->setUploadFile(file);
        request->setResponseCallback(this, &Gateway::onAnswer);
        ZVHttpClient::getInstance()->send(request);
    }

    std::vector<std::string> answers;
    std::vector<int> waiting; // after each answer

private:
    int m_sent = 0;
};

class WebGateway : public Screen
{
protected:
    void TearDown() override
    {
        // The client is shared by the whole process, so it ends here, before the screen does, and
        // leaves no request for the next test.
        ZVHttpClient::destroyInstance();
        Screen::TearDown();
    }
};
} // namespace

TEST_F(WebPictures, OneDownloadServesAllWhoWaitAndThenTheFileDoes)
{
    auto* viewer = new Viewer(seen);
    load(viewer);
    load(viewer);
    auto* leaver = new Viewer(seen);
    load(leaver);
    ZVUrlImageCache::shared()->cancelImageLoad(url, leaver);
    leaver->release();
    viewer->again = url;
    // Four entries: two loads of the viewer, the one it asks for from inside its first answer, and
    // the end of the leaver, whose cancelled load is never told.
    await([&] { return seen.size() == 4; });
    EXPECT_THAT(seen, testing::UnorderedElementsAre("gone", path, path, path));
    EXPECT_EQ(server.asked.size(), 1u);

    Clock::stopAt(static_cast<double>(std::time(nullptr)) + 60); // the file was written by the device's clock
    load(viewer);
    // No waiting here: a fresh file is answered inside the call.
    ASSERT_EQ(seen.size(), 5u);
    Image image;
    EXPECT_TRUE(image.initWithFile(path));
    EXPECT_EQ(image.getWidth(), 6);
    viewer->release();
    pass(0.1s);
    EXPECT_EQ(seen.back(), "gone");
}

TEST_F(WebPictures, FilesAreFreshForThreeDays)
{
    CCFileUtils::writeFile(path, "a picture");
    struct stat file;
    ASSERT_EQ(stat(path.c_str(), &file), 0);
    // The limit is 259200 seconds, 3 times 86400, and still counts as fresh. Half a second is
    // added to each age, so 259200.5 is fresh and 259201.5 is not: parts of a second do not count.
    // A file from the future, at -5, is expired too.
    const std::pair<int, bool> cases[] = {{0, false}, {259200, false}, {259201, true}, {-5, true}};
    for (const auto& [age, expired] : cases)
    {
        Clock::stopAt(static_cast<double>(file.st_mtime) + age + 0.5);
        EXPECT_EQ(ZVUrlImageCache::shared()->isCacheExpired(path), expired) << age;
    }
    EXPECT_TRUE(ZVUrlImageCache::shared()->isCacheExpired(path + "none"));
}

TEST_F(WebPictures, WhatIsNoPictureIsToldAndLeavesNoFile)
{
    auto* viewer = new Viewer(seen);
    ZVUrlImageCache* cache = ZVUrlImageCache::shared();
    cache->loadImageAsync("", viewer->callback());
    EXPECT_THAT(seen, ElementsAre("none"));
    // A 200 is not enough: this page arrives but holds no picture, so it is told like a missing
    // one and must not stay in the cache.
    cache->loadImageAsync(server.url + "/page", viewer->callback());
    cache->loadImageAsync(server.url + "/nothing", viewer->callback());
    await([&] { return seen.size() == 3; });
    EXPECT_THAT(seen, ElementsAre("none", "none", "none"));
    EXPECT_FALSE(cache->isHeadImgExist(cache->getCachePath(server.url + "/page")));
    expectLog("loadImageAsync callback is null");
    cache->loadImageAsync(url, nullptr);
    viewer->release();
}

TEST_F(WebPictures, APlayersPictureThatComesLateStaysAwayFromTheNextPlayer)
{
    UploadImageController::shared()->setUploadImageFlag(1);
    Node* rows[2];
    for (Node*& row : rows)
    {
        row = Node::create();
        scene()->addChild(row);
        row->addChild(Sprite::create());
        ZVHeadImgNode::create()->initHeadImgUrl2(row, url, 1, 60, true);
    }
    // The first row passes to another player while the download runs. The second row stays whole
    // and later shows that the picture has come.
    rows[0]->removeAllChildren();
    Node* next = Sprite::create();
    rows[0]->addChild(next);
    await([&] { return rows[1]->getChildren()[0]->getContentSize() == Size(6, 4); });
    pass(0.1s);
    EXPECT_EQ(rows[0]->getChildren(), std::vector<Node*>{next});
    UploadImageController::shared()->setUploadImageFlag(0);
}

TEST_F(WebPictures, ASpriteShowsItsPictureWhenThatHasCome)
{
    LoadWebImg* sprite = LoadWebImg::create();
    scene()->addChild(sprite);
    sprite->setLoadURL(url);
    EXPECT_EQ(sprite->getContentSize(), Size());
    await([&] { return sprite->getContentSize() == Size(6, 4); });
}

TEST_F(WebGateway, AnswersOneAFrameInTheOrderOfSending)
{
    WebServer server(WebServer::Answers{{"/a", {"200 OK", "yes"}}, {"/none", {"404 Not Found", "no"}}});
    auto* gateway = new Gateway;
    gateway->send(server.url + "/a");
    gateway->send(server.url + "/none");
    // Neither of these two gets an HTTP answer, so both are noted with -1 and empty data, which
    // leaves the space at the end.
    gateway->send("http://127.0.0.1:1/");
    gateway->send("file:///etc/hostname");
    EXPECT_EQ(ZVHttpClient::getInstance()->getRequestQueueSize(), 4);
    std::this_thread::sleep_for(300ms); // all four may wait by now
    frame();
    // At most one, not exactly one: on a slow machine the first may not be ready yet.
    EXPECT_LE(gateway->answers.size(), 1u);
    await([&] { return gateway->answers.size() == 4; });
    EXPECT_THAT(gateway->answers, ElementsAre("1 200 yes", "2 404 no", "3 -1 ", "4 -1 "));
    EXPECT_THAT(gateway->waiting, ElementsAre(3, 2, 1, 0));
    gateway->release();
}

TEST_F(WebGateway, SendsAFileAndTheBodyAsAForm)
{
    WebServer server(WebServer::Answers{{"/a", {"200 OK", "yes"}}});
    const std::string file = CCFileUtils::shared()->getWritablePath() + "report.txt";
    CCFileUtils::writeFile(file, "the file");
    auto* gateway = new Gateway;
    gateway->send(server.url + "/a", HttpRequest::post, file);
    ZVHttpClient::getInstance()->setUsePersistConnection(false);
    gateway->send(server.url + "/a", HttpRequest::post);
    gateway->send(server.url + "/a", HttpRequest::put);
    gateway->send(server.url + "/a", HttpRequest::remove);
    // A file that does not exist fails before anything is sent: the server sees four requests, not
    // five.
    gateway->send(server.url + "/a", HttpRequest::post, file + "none");
    await([&] { return gateway->answers.size() == 5; });
    EXPECT_EQ(gateway->answers.back(), "5 -1 ");
    EXPECT_THAT(server.asked,
                ElementsAre(AllOf(HasSubstr("name=\"file\""), HasSubstr("\r\n\r\nthe file\r\n"),
                                  HasSubstr("name=\"data\""), HasSubstr("\r\n\r\nthe body\r\n")),
                            AllOf(testing::StartsWith("POST"), testing::EndsWith("\r\n\r\nthe body")),
                            AllOf(testing::StartsWith("PUT"), testing::EndsWith("\r\n\r\nthe body")),
                            testing::StartsWith("DELETE")));
    gateway->release();
}

TEST_F(WebGateway, EndsWhileItWorks)
{
    // Takes the connection and never answers.
    const int silent = socket(AF_INET, SOCK_STREAM, 0);
    sockaddr_in address = {};
    socklen_t length = sizeof address;
    address.sin_family = AF_INET;
    // The port stays 0, so the system picks a free one, and getsockname reads it back.
    address.sin_addr.s_addr = htonl(INADDR_LOOPBACK);
    ASSERT_EQ(bind(silent, reinterpret_cast<sockaddr*>(&address), length), 0);
    // The system completes the connection although nobody calls accept, so the client connects and
    // then waits in vain.
    listen(silent, 1);
    getsockname(silent, reinterpret_cast<sockaddr*>(&address), &length);

    auto* gateway = new Gateway;
    for (int i = 0; i < 2; ++i)
        gateway->send("http://127.0.0.1:" + std::to_string(ntohs(address.sin_port)));
    std::this_thread::sleep_for(100ms);
    ZVHttpClient::destroyInstance();
    pass(0.1s);
    EXPECT_THAT(gateway->answers, IsEmpty());
    // Only the test's own reference may be left; the requests that were cut off have let go of
    // their target.
    EXPECT_EQ(gateway->retainCount(), 1u);
    gateway->release();
    close(silent);
}
