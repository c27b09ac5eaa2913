#include "kit/Figure.h"
#include "kit/Shown.h"
#include "rings/Rings.h"

#include "Ext/CC_ITOA.h"
#include "Net/NetController.h"
#include "controller/ArmyController.h"
#include "controller/EnemyInfoController.h"
#include "controller/MailController.h"
#include "model/ArmyInfo.h"
#include "model/MailInfo.h"
#include "model/MailType.h"
#include "model/StoredMails.h"
#include "scene/cropscene/ImperialScene.h"
#include "view/popup/army/CityDefenseView.h"
#include "view/popup/army/WatchtowerView.h"
#include "view/popup/army/NewEnemyInfoMoreView.h"
#include "view/popup/hud/UIComponent.h"
#include "view/popup/world/WorldPopupOnceView.h"
#include "view/popup/alliance/AllianceWarResultView.h"

using testing::HasSubstr;

namespace
{
/** Others want the player's city. Nothing is done but by a finger. */
class Attack : public Rings
{
protected:
    void SetUp() override { Player::SetUp(); }
    bool beginsWithLogIn() const override { return true; }
    void begin() override
    {
        Game::begin();
        Server::tell(R"({"do": "player", "params": {"mails": []}})");
    }

    static UIComponent* hud() { return UIComponent::getInstance(); }
    static const std::vector<EnemyInfo>& tower() { return EnemyInfoController::getInstance()->m_enemyInfos; }
    void show(const std::string& name) { picture("attack-" + std::to_string(++m_pictures) + '-' + name); }
    void waitForEnemy()
    {
        ASSERT_EQ(tower().size(), 1u);
        wait(Seconds(tower().front().arrivalTime - GlobalData::shared()->getWorldTime()));
        pass(2s);
    }

private:
    int m_pictures = 9;
};

TEST_F(Attack, Draft)
{
    Server::tell(R"({"do": "happen", "what": "feud"})");
    pass(2s);
    show("alarm");
    touch(node(hud(), "m_watchNode"));
    pass(1s);
    show("tower-scouts");
    ASSERT_NO_FATAL_FAILURE(waitForEnemy());
    show("after-scouts");
    PopupViewController::getInstance()->removeAllPopupView();
    wait(1min);
    pass(2s);
    show("alarm-army");
    touch(node(hud(), "m_watchNode"));
    pass(1s);
    show("tower-army");
    touch({300, 600});
    pass(1s);
    show("details");
    std::cerr << shownTexts(top()) << "\n";
    PopupViewController::getInstance()->removeAllPopupView();
    touch(node(hud(), "m_worldBtn"));
    await([] { return map() && map()->isRunning(); });
    awaitArea();
    pass(2s);
    tap(top<WorldPopupOnceView>(), "m_closeBtn");
    show("red-line");
    ASSERT_NO_FATAL_FAILURE(waitForEnemy());
    show("battle");
    pass(5s);
    show("battle2");
    MailController::getInstance()->showMailPopupFromAnroid(storedMailOfType(MailType::battleReport));
    pass(1s);
    show("report-held");
    std::cerr << shownTexts(top()) << "\n";
    PopupViewController::getInstance()->removeAllPopupView();
    Server::tell(R"({"do": "happen", "what": "attack", "params": {"power": 9000, "seconds": 60}})");
    pass(1s);
    ASSERT_NO_FATAL_FAILURE(waitForEnemy());
    show("fallen");
    pass(5s);
    show("fallen2");
    touch(node(hud(), "m_worldBtn"));
    await([] { return city(); });
    pass(3s);
    show("city");
    MailController::getInstance()->showMailPopupFromAnroid(storedMailOfType(MailType::battleReport));
    pass(1s);
    show("report-fallen");
    std::cerr << shownTexts(top()) << "\n";
    drag({320, 300}, {320, 800});
    pass(1s);
    show("report-fallen-below");
    PopupViewController::getInstance()->removeAllPopupView();
    touch(node(hud(), "m_fireNode"));
    pass(2s);
    show("wall");
    std::cerr << shownTexts(top()) << "\n";
    PopupViewController::getInstance()->removeAllPopupView();
    MailController::getInstance()->showMailPopupFromAnroid(storedMailOfType(MailType::system));
    pass(1s);
    show("shield");
    std::cerr << shownTexts(top()) << "\n";
    PopupViewController::getInstance()->removeAllPopupView();
    openPanel<AllianceWarResultView>();
    pass(1s);
    show("bulletin");
    std::cerr << shownTexts(top()) << "\n";
}
} // namespace
