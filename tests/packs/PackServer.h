/*
 * Builds zip archives in memory and serves them to the game from a web server inside the test. A
 * test makes bytes with zipOf, announces their digest with md5Of and hands them to serve, which
 * points the game's saved address and port at the new server. Both settings outlive a test, so the
 * fixture notes them in SetUp and puts them back in TearDown.
 */
#pragma once

#include "Ext/MD5.h"
#include "controller/LocalController.h"
#include "engine/files/CCFileUtils.h"
#include "engine/files/UserDefaults.h"
#include "kit/Game.h"
#include "kit/WebServer.h"

#include <minizip/zip.h>

using Entries = std::vector<std::pair<std::string, std::string>>;

inline std::string inWritable(const std::string& name)
{
    return CCFileUtils::shared()->getWritablePath() + name;
}

/** Not compressed, so that a test can damage an entry. */
inline std::string zipOf(const Entries& entries)
{
    /* Each call overwrites the same file, which is why the bytes are returned and not the path. */
    const std::string path = inWritable("made.zip");
    zipFile zip = zipOpen(path.c_str(), APPEND_STATUS_CREATE);
    for (const auto& [name, content] : entries)
    {
        /* Method 0 stores the content as it is. A name that ends in a slash makes a folder entry. */
        zipOpenNewFileInZip(zip, name.c_str(), nullptr, nullptr, 0, nullptr, 0, nullptr, 0, 0);
        zipWriteInFileInZip(zip, content.data(), content.size());
        zipCloseFileInZip(zip);
    }
    zipClose(zip, nullptr);
    return CCFileUtils::shared()->readFile(path);
}

inline std::string md5Of(const std::string& bytes)
{
    return MD5(bytes).toString();
}

/** A game that fetches its packs from the test. */
class WithPackServer : public Game
{
protected:
    void SetUp() override
    {
        Game::SetUp();
        m_port = LocalController::shared()->getGetFilePort();
        m_host = saved()->getText("account_ip");
    }
    void TearDown() override
    {
        LocalController::shared()->setGetFilePort(m_port);
        saved()->setText("account_ip", m_host);
        Game::TearDown();
    }

    static UserDefaults* saved() { return UserDefaults::shared(); }
    /** By what the game names them with. */
    void serve(const Entries& zips, const std::string& key = "drVersion")
    {
        WebServer::Answers answers;
        for (const auto& [name, zip] : zips)
            answers["/gameservice/getfile?" + key + "=" + name] = {"200 OK", zip};
        /* Replaces the previous server, so its count of requests starts again from nothing. */
        web = std::make_unique<WebServer>(answers);
        saved()->setText("account_ip", "127.0.0.1");
        /* Takes what follows the last colon: a URL ending in ":8080" gives "8080". */
        LocalController::shared()->setGetFilePort(web->url.substr(web->url.rfind(':') + 1));
    }

    std::unique_ptr<WebServer> web;

private:
    std::string m_port;
    std::string m_host;
};
