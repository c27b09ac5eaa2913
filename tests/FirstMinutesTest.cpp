#include "Ext/GUI/CCLabelQJ.h"
#include "controller/FunBuildController.h"
#include "controller/PopupViewController.h"
#include "controller/SceneController.h"
#include "engine/files/UserDefaults.h"
#include "engine/text/SystemLabel.h"
#include "kit/Game.h"
#include "model/GlobalData.h"
#include "scene/cropscene/FunBuildBtnsView.h"
#include "scene/cropscene/ImperialScene.h"
#include "view/popup/BuildCreateView.h"
#include "view/popup/BuildUpgradeView.h"
#include "view/popup/UIComponent.h"
#include "view/popup/YesNoDialog.h"

#include <algorithm>

namespace
{
constexpr int freePlace = 40;
constexpr int farm = 415000033;
constexpr int academy = 403000003;
constexpr int archeryRange = 425000036;

/** A new player in the city, who only has fingers; the local server answers. */
class FirstMinutes : public Game
{
protected:
    void SetUp() override
    {
        for (const char* key : {"game_uid", "account_uuid"})
            UserDefaults::shared()->setText(key, "");
        Game::SetUp();
        await([] { return GlobalData::shared()->initFinished && city(); });
        pass(4s);
        ASSERT_EQ(popups(), 0);
    }
    bool beginsWithLogIn() const override { return true; }

    static ImperialScene* city() { return SceneController::getInstance()->getImperialScene(); }
    static FunBuildInfo& record(int key) { return GlobalData::shared()->buildingMap[key]; }
    static int popups() { return PopupViewController::getInstance()->getCurrViewCount(); }
    template <class View>
    static View* top()
    {
        auto* view = dynamic_cast<View*>(PopupViewController::getInstance()->getCurrentPopupView());
        EXPECT_TRUE(view) << "another popup is on top";
        return view;
    }

    /** Scrolls the city until the place lies in the middle, then taps it. */
    void tapPlace(int key)
    {
        const Point middle(width / 2, height / 2);
        for (int i = 0; i < 8; ++i)
        {
            const Point way = middle - whereIs(key);
            if (std::abs(way.x) < 150 && std::abs(way.y) < 200)
                break;
            const Point step(std::clamp(way.x, -250.f, 250.f), std::clamp(way.y, -250.f, 250.f));
            drag(middle - step * 0.5f, middle + step * 0.5f, 300ms);
            pass(500ms);
        }
        touch(whereIs(key));
        pass(1s);
    }
    static Point whereIs(int key)
    {
        const Point place = city()->getTileCenterPos(key);
        return city()->convertToWorldSpace(city()->onGetSceenPt(place.x, place.y - 0.16f * height));
    }
    /** The bubble that appeared last tells the time that is left. */
    void expectCountdown()
    {
        const auto* time = node<CCLabelQJ>(city(), "m_timeLabel");
        const std::string before = time->getString();
        pass(1100ms);
        EXPECT_LT(std::string(time->getString()), before);
    }
};

TEST_F(FirstMinutes, ABuildingRisesAnotherGrowsAndAStoreIsEmptied)
{
    // A free place gets its building.
    tapPlace(freePlace);
    picture("FirstMinutes-1-choice");
    auto* choice = top<BuildCreateView>();
    ASSERT_TRUE(choice);
    touch(node(choice, "m_buildBtn"));
    pass(4s);
    ASSERT_EQ(server.sent("build.create").size(), 1u);
    EXPECT_EQ(popups(), 0);
    const int built = atoi(server.sent("build.create")[0]["itemId"].c_str()) * 1000 + freePlace;
    ASSERT_EQ(record(built).state, FunBuildInfo::constructing);
    picture("FirstMinutes-2-site");
    expectCountdown();

    // So short a work ends with a tap.
    tapPlace(built);
    pass(2s);
    picture("FirstMinutes-3-built");
    EXPECT_EQ(server.sent("queue.ccd").size(), 1u);
    EXPECT_STREQ(node<SystemLabel>(UIComponent::getInstance(), "m_title")->getString(),
                 "Lumber Mill Lv1 is finished!");
    EXPECT_EQ(record(built).state, FunBuildInfo::idle);
    EXPECT_EQ(record(built).level, 1);

    // The ring leads to the upgrade.
    tapPlace(academy);
    picture("FirstMinutes-4-ring");
    touch(node(UIComponent::getInstance()->getFunBuildBtnview(), "m_btn1"));
    pass(1s);
    picture("FirstMinutes-5-upgrade");
    auto* upgrade = top<BuildUpgradeView>();
    ASSERT_TRUE(upgrade);
    const int level = record(academy).level;
    touch(node(upgrade, "m_upBtn"));
    pass(2s);
    EXPECT_EQ(popups(), 0);
    ASSERT_EQ(record(academy).state, FunBuildInfo::upgrading);
    picture("FirstMinutes-6-upgrading");
    expectCountdown();
    tapPlace(academy);
    pass(2s);
    picture("FirstMinutes-7-upgraded");
    EXPECT_EQ(record(academy).state, FunBuildInfo::idle);
    EXPECT_EQ(record(academy).level, level + 1);

    // Gold ends a long work; the first tap only asks the alliance for help.
    tapPlace(archeryRange);
    tapPlace(archeryRange);
    picture("FirstMinutes-8-busy");
    touch(node(UIComponent::getInstance()->getFunBuildBtnview(), "m_btn1"));
    pass(1s);
    picture("FirstMinutes-9-gold");
    auto* question = top<YesNoDialog>();
    ASSERT_TRUE(question);
    touch(node(question, "m_btnOk"));
    pass(2s);
    EXPECT_EQ(record(archeryRange).state, FunBuildInfo::idle);

    // The farm has something to give.
    const int food = GlobalData::shared()->resourceInfo.food;
    tapPlace(farm);
    picture("FirstMinutes-collected");
    EXPECT_GT(GlobalData::shared()->resourceInfo.food, food);
}
} // namespace
