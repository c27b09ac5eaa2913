/*
 * Puts animated skeletons into a scene and checks what they show, when they call back, where they
 * stand and how much they draw. The fixture points the writable path at a folder of its own, so
 * that a test can lay files among the downloads and see the lookup change. A test gives a node a
 * state, lets time go by with pass or frame, and then reads counters, positions, log lines or the
 * renderer's figures. The skeleton cache is shared by the whole process and therefore purged after
 * each test.
 */
#include "Ext/QJDailyActiveNode.h"
#include "Ext/QJDockWalloperNode.h"
#include "Ext/QJFieldMonsterNode.h"
#include "Ext/QJLoadingSceneArmyNode.h"
#include "Ext/QJSkeletonBatchLayer.h"
#include "Ext/QJSkeletonDataManager.h"
#include "Ext/QJVudovideNode.h"
#include "Ext/QJWingNode.h"
#include "engine/action/Action.h"
#include "engine/draw/Renderer.h"
#include "engine/draw/Sprite.h"
#include "engine/files/CCFileUtils.h"
#include "engine/node/Scene.h"
#include "engine/skeleton/SkeletonData.h"
#include "kit/Screen.h"
#include "model/MarchInfo.h"

#include <filesystem>
#include <unistd.h>

namespace
{
constexpr const char* workerJson = "Spine/Imperial/worker.json";
constexpr const char* cityAtlas = "Imperial/Imperial_30.atlas";

// Counts the calls of a node. The tests hold it in a CCSafeObject, because it has to outlive the
// autorelease pool for as long as a node may still call it.
class Listener : public RefObject
{
public:
    void onLoops() { ++calls; }
    VoidCallback* callback() { return VoidCallback::create(this, &Listener::onLoops); }
    int calls = 0;
};

class Characters : public Screen
{
protected:
    void SetUp() override
    {
        Screen::SetUp();
        m_writable = CCFileUtils::shared()->getWritablePath();
        // The process id keeps test programs that run side by side out of each other's folder.
        m_folder = std::filesystem::temp_directory_path() / ("characters" + std::to_string(getpid()));
        std::filesystem::create_directories(m_folder / "dresource");
        CCFileUtils::shared()->setWritablePath(m_folder.string() + "/");
    }
    void TearDown() override
    {
        // Without this a skeleton loaded by one test would still be cached in the next, and the
        // two reads counted in EachSkeletonIsReadOnceUntilThePurge could come out as one.
        QJSkeletonDataManager::purge();
        CCFileUtils::shared()->setWritablePath(m_writable);
        // Deleted only after the old path is back, so the writable path does not name a folder
        // that is gone.
        std::filesystem::remove_all(m_folder);
        Screen::TearDown();
    }
    /** Puts a packaged file among the downloads. */
    void download(const std::string& packaged, const std::string& name)
    {
        // The bytes are copied unchanged, so a file can also be laid down under another name, as
        // World_3.atlas is for Dragon_1.atlas.
        CCFileUtils::writeFile(QJSkeletonNode::getDownloadPath(name),
                               CCFileUtils::shared()->readFile(packaged));
    }
    long timesLogged(const std::string& text) const
    {
        // Counts lines, not occurrences: a line that holds the text twice counts once.
        const std::vector<std::string> lines = logged();
        return std::count_if(lines.begin(), lines.end(),
                             [&](const std::string& line) { return line.find(text) != std::string::npos; });
    }

private:
    std::filesystem::path m_folder;
    std::string m_writable;
};
} // namespace

TEST_F(Characters, EachSkeletonIsReadOnceUntilThePurge)
{
    QJSkeletonDataManager* manager = QJSkeletonDataManager::shared();
    SkeletonData* data = manager->getSkeletonData(workerJson, cityAtlas, 0);
    ASSERT_TRUE(data);
    // Another atlas and another number still give the same object, so the json path alone decides
    // what is found in the cache.
    EXPECT_EQ(manager->getSkeletonData(workerJson, "other.atlas", 3), data);
    auto* shown = autoreleased(new QJSkeletonAnimation(workerJson, cityAtlas, 1));
    scene()->addChild(shown);
    // The node is still in the scene here. It has to keep its data alive by itself, or the next
    // frame would draw from freed memory.
    QJSkeletonDataManager::purge();
    frame(); // what is shown goes on
    EXPECT_TRUE(QJSkeletonDataManager::shared()->getSkeletonData(workerJson, cityAtlas, 1));
    // One read for the first request and one after the purge; the request with the other atlas and
    // the node on show were served from the cache.
    EXPECT_EQ(timesLogged("start read json file: Spine/Imperial/worker.json"), 2);

    expectLog("Error reading atlas file.");
    EXPECT_FALSE(QJSkeletonDataManager::shared()->getSkeletonData("missing", 1));
}

TEST_F(Characters, AMonsterCallsBackOnceAfterSoManySeconds)
{
    const CCSafeObject<Listener> listener = autoreleased(new Listener);
    QJFieldMonsterNode* monster = QJFieldMonsterNode::create();
    scene()->addChild(monster);
    EXPECT_EQ(monster->getloopOneTime(), 1.5f);
    // A node without a skeleton gets none for an unknown name. Further down the same name
    // succeeds, because the node has one by then.
    EXPECT_FALSE(monster->setSpineState("nobody", SpineState::idle, 0, true, nullptr, 1));
    QJSkeletonAnimation* animation =
        monster->setSpineState("rm", SpineState::attack, 0, true, listener->callback(), 3);
    ASSERT_TRUE(animation);
    // The last argument, 3, is the delay in seconds: nothing has come after 2.9 s, and the call is
    // there after 3.1 s.
    pass(2900ms);
    EXPECT_EQ(listener->calls, 0);
    pass(200ms);
    EXPECT_EQ(listener->calls, 1);
    // Longer than the whole delay, so a callback that repeated would be counted here.
    pass(4s);
    EXPECT_EQ(listener->calls, 1);
    // The skeleton stays, whatever the name.
    EXPECT_EQ(monster->setSpineState("nobody", SpineState::death, 0, false, listener->callback(), 1),
              animation);
    pass(1100ms);
    EXPECT_EQ(listener->calls, 2);
    // This call would be due after one second; taking the node out of the scene cancels it.
    monster->setSpineState("rm", SpineState::idle, 0, true, listener->callback(), 1);
    monster->removeFromParent();
    pass(2s);
    EXPECT_EQ(listener->calls, 2);
}

TEST_F(Characters, TheDailyEffectGoesOnCallingItsCell)
{
    const CCSafeObject<Listener> listener = autoreleased(new Listener);
    QJDailyActiveNode* effect = QJDailyActiveNode::create();
    scene()->addChild(effect);
    // The second round passes no callback and is still counted, so the node keeps the one from the
    // first. Each call falls between 1.45 and 1.55 s after setSpineState, although the last
    // argument is 1.
    for (int calls = 1; calls <= 2; ++calls)
    {
        ASSERT_TRUE(effect->setSpineState("", 0, false, calls == 1 ? listener->callback() : nullptr, 1));
        pass(1450ms);
        EXPECT_EQ(listener->calls, calls - 1);
        pass(100ms);
        EXPECT_EQ(listener->calls, calls);
    }
}

TEST_F(Characters, DownloadedSkeletonsGoBeforePackagedOnes)
{
    EXPECT_EQ(QJFieldMonsterNode::getJsonPath("rm"), "Spine/World/rm.json");
    EXPECT_TRUE(QJFieldMonsterNode::isSkeExit("rm") && QJFieldMonsterNode::isSkeTextureExit());
    download("World/World_3.atlas", "World_3.atlas");
    EXPECT_FALSE(QJFieldMonsterNode::isSkeExit("rm")) << "only what goes with the downloaded sheet counts";
    download("Spine/World/rm.json", "rm.json");
    EXPECT_TRUE(QJFieldMonsterNode::isSkeExit("rm"));

    MarchInfo march;
    QJVudovideNode* dragon = QJVudovideNode::create(march, 1);
    scene()->addChild(dragon);
    // The same request is repeated while the files arrive one by one, so only the downloads can
    // change its answer.
    const auto show = [&] { return dragon->setSpineState("rm", SpineState::idle, 3, true, nullptr, 5, 1); };
    EXPECT_TRUE(QJVudovideNode::isDragonSkeExit("rm"));
    EXPECT_FALSE(show());
    download("World/World_3.atlas", "Dragon_1.atlas");
    EXPECT_FALSE(show()) << "its own sheet is missing";
    EXPECT_FALSE(QJVudovideNode::isDragonSkeExit("other"));
    // The atlas has to bear the skeleton's name. Its picture keeps the old one, since an atlas
    // names its picture inside and the copy is unchanged.
    download("World/World_3.atlas", "rm.atlas");
    download("World/World_3_skeletons.png", "World_3_skeletons.png");
    expectLog("no animation \"dj_SW\""); // a monster, not a dragon
    EXPECT_TRUE(show());
    // setScale keeps the mirroring: after -0.8 across, a scale of 0.6 gives -0.6 across and 0.6
    // upwards.
    dragon->setScaleX(-0.8f);
    dragon->setScale(0.6f);
    EXPECT_EQ(dragon->getScaleX(), -0.6f);
    EXPECT_EQ(dragon->getScaleY(), 0.6f);
}

TEST_F(Characters, TheWorkerWalksToTheStorehouseAndBack)
{
    QJDockWalloperNode* worker = QJDockWalloperNode::create();
    ASSERT_TRUE(worker);
    scene()->addChild(worker);
    // Looks at the animation, since it is what moves inside the node, and allows 3 units because
    // steps end on whole frames.
    const auto isAt = [&](float x, float y)
    {
        const Point at = worker->getAnimation()->getPosition();
        return std::hypot(at.x - x, at.y - y) < 3;
    };
    EXPECT_TRUE(isAt(2236, 1590));
    // The checks fall at 14.5 s, 27.1 s and 41.6 s, so the last one shows that a second round
    // begins.
    pass(14500ms);
    EXPECT_TRUE(isAt(2106, 1600));
    pass(12600ms);
    EXPECT_TRUE(isAt(2236, 1590));
    pass(14500ms);
    EXPECT_TRUE(isAt(2106, 1600));
    EXPECT_TRUE(QJLoadingSceneArmyNode::create(cityAtlas, workerJson, "walk_1", 0.5f));
    EXPECT_TRUE(QJWingNode::create()->setSpineState("", 0, 0, true, nullptr, 1));
}

TEST_F(Characters, ABatchDrawsSkeletonsTogetherAndNothingElse)
{
    QJSkeletonBatchLayer* layer = QJSkeletonBatchLayer::create();
    scene()->addChild(layer);
    // Draws a frame before it reads the count, so changes made just before are included. The draw
    // calls read below belong to that same frame.
    const auto vertices = [&]
    {
        frame();
        return Renderer::shared()->getVertexCount();
    };
    layer->addChild(Sprite::create("footprintsingle.png"));
    EXPECT_EQ(vertices(), 0u);
    QJFieldMonsterNode* monsters[3];
    for (int i = 0; i < 3; ++i)
    {
        monsters[i] = QJFieldMonsterNode::create();
        monsters[i]->setPosition(150.f * static_cast<float>(i + 1), 300);
        monsters[i]->setSpineState("rm", SpineState::idle, 0, true, nullptr, 1);
        layer->addChild(monsters[i]);
    }
    const unsigned all = vertices();
    EXPECT_GT(all, 0u);
    EXPECT_EQ(Renderer::shared()->getDrawCalls(), 1u);
    monsters[0]->setVisible(false);
    // All three show the same skeleton and bring a third of the vertices each: of 300, hiding one
    // leaves 200.
    EXPECT_EQ(vertices(), all / 3 * 2);
    // Large enough to reach in from beyond the border; drawn up to it.
    monsters[1]->setScale(8);
    monsters[1]->setPosition(-300, 0);
    EXPECT_EQ(vertices(), all / 3 * 2);
    // The position decides, not the size: half a unit further out the monster is dropped at eight
    // times its scale, and only the third one is left.
    monsters[1]->setPosition(-300.5f, 0);
    EXPECT_EQ(vertices(), all / 3);
    picture("skeleton-batch");
}
