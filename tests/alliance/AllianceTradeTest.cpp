#include "Ally.h"
#include "Ext/GUI/CCLabelQJ.h"
#include "Ext/GUI/CCSliderBar.h"
#include "controller/FunBuildController.h"
#include "controller/PopupViewController.h"
#include "engine/control/Button.h"
#include "kit/Player.h"
#include "view/popup/alliance/AllianceMarketView.h"
#include "view/popup/alliance/AllianceResourceCell.h"
#include "view/popup/alliance/AllianceResourceTradeView.h"

namespace
{
std::vector<AllianceResourceCell*> rows(Node* view)
{
    return findDownwards<AllianceResourceCell>(view);
}
} // namespace

class AllianceTrade : public Player
{
protected:
    /** As a finger does. */
    void slide(Node* row, float from, float to)
    {
        Node* slider = findIn<CCSliderBar>(row);
        const auto at = [&](float share) {
            return slider->convertToWorldSpace({20 + 250 * share, slider->getContentSize().height / 2});
        };
        drag(at(from), at(to), 300ms);
        pass(200ms);
    }
};

TEST_F(AllianceTrade, ResourcesForAMemberKeepWithinTheLoadAndLeaveTheCity)
{
    auto* members = openPanel<AllianceMarketView>();
    pass(1s);
    picture("AllianceMarketView");
    tap(findDownwards<AllianceMarketCell>(members).at(0), "m_btnHelp");
    auto* view = top<AllianceResourceTradeView>();
    picture("AllianceResourceTradeView");
    EXPECT_FALSE(node<Button>(view, "m_btnTrade")->isEnabled());

    slide(rows(view)[0], 0, 0.5f);
    const int wood = rows(view)[0]->getValue();
    EXPECT_GT(wood, 0);
    slide(rows(view)[1], 0, 1);
    const int limit = AllianceManager::getInstance()->tradeLimit;
    EXPECT_EQ(AllianceManager::getInstance()->tradeTotal, limit);
    slide(rows(view)[0], 0.5f, 1);
    EXPECT_LE(AllianceManager::getInstance()->tradeTotal, limit)
        << "the other rows count, whichever moved last";
    picture("AllianceResourceTradeViewFull");

    const int before = GlobalData::shared()->resourceInfo.wood;
    const int sent = rows(view)[0]->getValue();
    tap(view, "m_btnTrade");
    pass(3s);
    EXPECT_EQ(GlobalData::shared()->resourceInfo.wood, before - sent);
    EXPECT_EQ(SceneController::getInstance()->currentSceneId, SceneController::sceneWorld);
}

TEST_F(AllianceTrade, WhoHasNoMarketGetsNothing)
{
    const std::string replies[] = {R"({"name": "Ann", "market": 0})", R"({"errorCode": "E1"})",
                                   R"({"name": "Ann"})"};
    madeUp({"E1"});
    Server::holds("get.user.info");
    for (const std::string& reply : replies)
    {
        AllianceResourceTradeView::createResurceTradeByUid("u1", 600, 5);
        frame();
        server.replies("get.user.info", reply);
        pass(500ms);
        const bool isOpen = dynamic_cast<AllianceResourceTradeView*>(top());
        EXPECT_EQ(isOpen, &reply == &replies[2]) << reply;
        if (!isOpen)
            PopupViewController::getInstance()->removeAllPopupView();
    }
    Node* view = top();
    EXPECT_EQ(rows(view).size(), 2u) << "the castle has not opened the others";
}

TEST_F(AllianceTrade, TheMarketHasItsTitleAgainWhenThePlayerComesBack)
{
    auto* members = openPanel<AllianceMarketView>();
    pass(1s);
    tap(findDownwards<AllianceMarketCell>(members).at(0), "m_btnHelp");
    UIComponent* hud = UIComponent::getInstance();
    EXPECT_EQ(hud->m_popupTitleName->getString(), localText("108729"));
    tap(hud, "m_popupReturnBtn");
    EXPECT_EQ(hud->m_popupTitleName->getString(), localText("115066"));
}
