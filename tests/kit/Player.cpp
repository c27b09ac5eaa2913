/*
 * Plays a logged-in player: waits for his city, finds and taps buildings, logs in again, and tries
 * how a command bears mishaps. SetUp() and the repeated log-ins end in arrive(), which waits until
 * the city is there and at rest. What the player has is compared as maps of names and texts
 * through changes(), where an empty result means no difference. With DRIFT in the environment,
 * TearDown() also compares what the game believes with what a new log-in brings.
 */
#include "kit/Player.h"

#include "Ext/CCThreadManager.h"
#include "Net/NetController.h"
#include "Net/command/LogoutCommand.h"
#include "controller/SceneController.h"
#include "engine/director/Director.h"
#include "engine/draw/Texture.h"
#include "engine/draw/TextureCache.h"
#include "kit/Drift.h"
#include "kit/Find.h"
#include "model/FunBuildInfo.h"
#include "model/GlobalData.h"
#include "scene/cropscene/ImperialScene.h"
#include "scene/world/WorldMapView.h"
#include "view/popup/dialogs/YesNoDialog.h"

#include <algorithm>
#include <semaphore>

namespace
{
constexpr auto settling = 4s; // animations end, and the city's tick has seen what changed

/** What the later one has otherwise, a line each. */
std::string changes(std::map<std::string, std::string> earlier, std::map<std::string, std::string> later)
{
    // Names that only the earlier map has are added with an empty text, so that one pass finds
    // them too. From {a: 1, b: 2} to {a: 1, c: 3} the lines are "b: 2 -> " and "c:  -> 3".
    for (const auto& [name, value] : earlier)
        later.try_emplace(name);
    std::string lines;
    for (const auto& [name, value] : later)
    {
        if (earlier[name] != value)
            lines += name + ": " + earlier[name] + " -> " + value + '\n';
    }
    return lines;
}

/** For all later log-ins of the process: decoding them takes longer than anything else there. */
void keepCitySheets()
{
    // Never deleted, so the textures are not released among the static destructors at exit. Once
    // it holds a sheet, later calls return at once.
    static auto* kept = new std::vector<CCSafeObject<Texture>>;
    if (!kept->empty())
        return;
    for (Texture* texture : TextureCache::shared()->getTextures())
    {
        if (texture->getFileName().find("Imperial/") != std::string::npos)
            kept->emplace_back(texture);
    }
}

/** Ends when all four workers have done what they had been given. */
class WorkersDone : public RefObject
{
public:
    static void await()
    {
        constexpr int workers = 4;
        const CCSafeObject<WorkersDone> mark = new WorkersDone;
        // The safe pointer keeps a reference of its own; this gives back the one from `new`.
        mark->release();
        for (int i = 0; i < workers; ++i)
            CCThreadManager::getInstance()->runInNewThread(mark, &WorkersDone::reach);
        // Blocks the main thread until reach() has run once for each task given above.
        for (int i = 0; i < workers; ++i)
            mark->m_reached.acquire();
        // What waits for the main thread is handled now and not in some later frame.
        CCPThread::mainThread()->processMessage();
    }

private:
    void reach(RefObject*) { m_reached.release(); }
    std::counting_semaphore<> m_reached{0};
};
} // namespace

void Player::SetUp()
{
    Game::SetUp();
    arrive();
}

void Player::TearDown()
{
    // The comparison logs in again and so needs the game still running: it has to come before
    // Game::TearDown(). After a failure it is left out.
    if (getenv("DRIFT") && m_agrees && !HasFailure() && !hasPlayedServer)
        compareWithServer();
    Game::TearDown();
}

void Player::compareWithServer()
{
    const bool isInGame = GlobalData::shared()->initFinished && NetController::shared()->isConnected() &&
                          SceneController::getInstance()->currentSceneId != SceneController::sceneLoading;
    if (!isInGame)
        return;
    pass(settling);
    // Taken before the reset, because the new log-in replaces what the game has believed.
    const Belongings believed = Feature::beliefs();
    LogoutCommand::resetClient();
    await([] { return GlobalData::shared()->initFinished && city(); });
    EXPECT_EQ(changes(believed, Feature::beliefs()), "") << "the game has believed otherwise than the server";
}

/** On a busy machine a worker would else still read an area when the server already tells what came after. */
void Player::beforeFrame()
{
    const WorldMapView* map = WorldMapView::instance();
    if (map && map->isLoading())
        WorkersDone::await();
    Game::beforeFrame();
}

void Player::arrive()
{
    await([] { return GlobalData::shared()->initFinished && city(); });
    keepCitySheets();
    pass(settling);
    // A failure leaves only this function; logInAgain() goes on after it.
    ASSERT_EQ(popups(), 0);
}

ImperialScene* Player::city()
{
    return SceneController::getInstance()->getImperialScene();
}

FunBuildInfo& Player::record(int buildKey)
{
    // The expectation below does not end the test, so a missing building still needs a record to
    // refer to.
    static FunBuildInfo none;
    auto& buildings = GlobalData::shared()->buildingMap;
    const auto found = buildings.find(buildKey);
    EXPECT_NE(found, buildings.end()) << "the city has no building " << buildKey;
    return found == buildings.end() ? none : found->second;
}

Point Player::whereIs(int key)
{
    const Point place = city()->getTileCenterPos(key);
    const float lift = 0.16f * Director::shared()->getWinSize().height;
    return city()->convertToWorldSpace(city()->onGetSceenPt(place.x, place.y - lift));
}

void Player::tapPlace(int key)
{
    const Size window = Director::shared()->getWinSize();
    const Point middle(window.width / 2, window.height / 2);
    // Drags the city until the place is less than 150 by 200 units from the middle, in at most 12
    // drags. Each is limited to 250 units a direction and centred on the middle: for a way of
    // (600, -100) the step is (250, -100), from (-125, 50) to (125, -50) as seen from there.
    for (int i = 0; i < 12; ++i)
    {
        const Point way = middle - whereIs(key);
        if (std::abs(way.x) < 150 && std::abs(way.y) < 200)
            break;
        const Point step(std::clamp(way.x, -250.f, 250.f), std::clamp(way.y, -250.f, 250.f));
        drag(middle - step * 0.5f, middle + step * 0.5f, 300ms);
        pass(500ms);
        if (middle - whereIs(key) == way)
            break; // the city ends here
    }
    touch(whereIs(key));
    pass(1s);
}

void Player::logInAgain()
{
    LogoutCommand::resetClient();
    arrive();
    hasPlayedServer = false;
}

void Player::logInAnew()
{
    // The server has to forget him first, or the log-in would bring back what he had.
    Server::forgetsPlayer();
    logInAgain();
}

void Player::survivesMishaps(const std::string& key, const std::function<void()>& errand,
                             const std::function<void()>& prepare)
{
    runMishaps(key, errand, prepare, false);
}

void Player::survivesMishapsInAdvance(const std::string& key, const std::function<void()>& errand,
                                      const std::function<void()>& prepare)
{
    runMishaps(key, errand, prepare, true);
}

// Runs the errand four times: with a log-out in the middle, refused, lost, and at last answered.
// After each of the first three the belongings must be as before, and a refused or lost command
// must not go out again by itself. With `isInAdvance` the errand may change the belongings before
// the answer comes, so there they are compared only after a new log-in and another prepare().
void Player::runMishaps(const std::string& key, const std::function<void()>& errand,
                        const std::function<void()>& prepare, bool isInAdvance)
{
    size_t sent = 0;
    const auto start = [&]
    {
        // Counted from what was sent earlier: after two such commands, exactly three are expected
        // once the errand is done.
        sent = server.sent(key).size() + 1;
        // Held before the errand runs, so that no answer can arrive ahead of the mishap.
        server.holds(key);
        errand();
        EXPECT_EQ(server.sent(key).size(), sent) << "the errand does not send " << key << " once";
    };
    const auto settle = [this]
    {
        pass(settling);
        // A mishap may end in a question to the player; it is answered so that it does not cover
        // the next round.
        if (dynamic_cast<YesNoDialog*>(top()))
            sayYes();
        EXPECT_FALSE(isWaiting()) << "a wait sign is left";
    };
    {
        SCOPED_TRACE("logged out in the middle");
        // Taken before prepare(), because the new log-in also undoes what that has set up. The
        // player must therefore be a fresh one when the mishaps begin.
        const Belongings fresh = belongings();
        prepare();
        start();
        server.loses(key);
        logInAnew();
        settle();
        EXPECT_EQ(changes(fresh, belongings()), "");
    }
    // Needed again after the log-out above. One call serves both rounds, as neither may use up
    // what it has set up.
    prepare();
    for (const bool isRefused : {true, false})
    {
        SCOPED_TRACE(isRefused ? "refused" : "lost");
        const Belongings before = belongings();
        start();
        server.loses(key);
        // A refusal is an answer with an error code, pushed in the server's place; a lost command
        // gets none, and the waiting is given up.
        isRefused ? server.pushes(key, R"({"errorCode": "102152"})") : giveUp();
        settle();
        EXPECT_EQ(server.sent(key).size(), sent) << "it was sent again";
        if (isInAdvance)
        {
            logInAnew();
            prepare();
        }
        EXPECT_EQ(changes(before, belongings()), "");
    }
    // After all mishaps the same errand must still go out once, and its answer must leave no wait
    // sign.
    start();
    server.releases(key);
    settle();
}
