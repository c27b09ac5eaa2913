#include "controller/ArmyController.h"
#include "controller/FunBuildController.h"
#include "controller/GuideController.h"
#include "controller/TargetGuideDianceController.h"
#include "engine/files/UserDefaults.h"
#include "engine/node/Scene.h"
#include "kit/Find.h"
#include "kit/Listener.h"
#include "kit/Player.h"
#include "model/GlobalData.h"
#include "view/guide/GuideTips.h"
#include "view/guide/NewPlotView.h"

#include <set>

namespace
{
constexpr Point anywhere{320, 700};

/** A new account, whose player does what he is told. */
class Tutorial : public Player
{
protected:
    void begin() override
    {
        Server::tell(R"({"do": "account", "name": "new"})");
        Player::begin();
    }

    void SetUp() override
    {
        Player::SetUp();
        // The first battle has begun: from now on his own step counts.
        UserDefaults::shared()->setInt("IsGuideFrist" + GlobalData::shared()->playerInfo.uid, 1);
    }

    static GuideController* guide() { return GuideController::share(); }
    /** Or the one whose goal he works at. */
    static std::string step()
    {
        const std::string current = guide()->getCurGuideID();
        return current.empty() ? TargetGuideDianceController::getInstance()->m_guideId : current;
    }
    /** Touches what the guide points at, or the line that is spoken. All else only takes time. */
    void obey()
    {
        if (Node* target = guide()->m_targetNode)
            touch(target);
        else if (findIn<NewPlotView>(static_cast<Node*>(scene())) || findIn<GuideTips>(static_cast<Node*>(scene())))
            touch(anywhere);
        else
            wait(5s);
        pass(1200ms);
    }

    /** Until a step other than this one is there. */
    void follow()
    {
        const std::string before = step();
        do
            obey();
        while (++m_touches < 300 && step() == before);
        ASSERT_NE(step(), before) << "the tutorial goes no further";
        m_steps += step() + ' ';
        picture("tutorial-" + std::to_string(++m_pictures) + '-' + step());
    }

    std::string m_steps;

private:
    int m_pictures = 9;
    int m_touches = 0;
};

TEST_F(Tutorial, ANewPlayerIsLedToHisFirstMarchAndComesBackWhereHeLeft)
{
    const Listener end({GuideController::guideEnd});
    // While he has a goal, in the middle of a popup, on a building's ring, and before the way to the map
    std::set<std::string> restarts{"3900092", "3900140", "3900180", "3900250"};
    while (end.heard.empty())
    {
        ASSERT_NO_FATAL_FAILURE(follow()) << m_steps;
        if (restarts.erase(step()) > 0)
            logInAgain();
    }
    EXPECT_TRUE(restarts.empty()) << m_steps;
    for (const int type : {FunBuildController::farm, FunBuildController::barracks})
        EXPECT_EQ(FunBuildController::getInstance()->getBuildNumByTypeLevel(type, 1), 1) << type;
    EXPECT_GT(ArmyController::getInstance()->getArmyNumByType("107000"), 310);
    EXPECT_EQ(server.sent("world.march").size(), 1u);
    EXPECT_FALSE(guide()->hasGuide());
}
} // namespace
