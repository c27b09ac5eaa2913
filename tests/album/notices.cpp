/*
 * Shows the notices that fly or drop in over the scene: hints, building titles, the talking
 * helper, rewards, a victory and the warning of maintenance. They move and vanish by themselves,
 * so several pages wait, either until an earlier notice has gone or until the new one has fully
 * arrived. The waits therefore depend on the order of the pages and on the length of the
 * animations.
 */
#include "Ext/Everyday.h"
#include "album/Album.h"

#include "Ext/CCCommonUtils.h"
#include "Ext/CCSafeNotificationCenter.h"
#include "Ext/GUI/CCLabelQJ.h"
#include "controller/FunBuildController.h"
#include "controller/LocalController.h"
#include "controller/MailController.h"
#include "view/guiExt/DropRdCCB.h"
#include "view/guiExt/DropSacrificeAnim.h"
#include "view/guiExt/FlyRewardPic.h"
#include "view/guiExt/FlySystemUpdateHint.h"
#include "view/guiExt/NpcTalkView.h"
#include "view/guiExt/PassingNotice.h"
#include "view/popup/hud/UIComponent.h"
#include "view/titans/QBTitansBuildingPopUI.h"

namespace
{
// For the views that are placed by hand after they have been opened.
const Point middle(320, 568);

/** Some notices make way, and some are dropped while another one shows. */
void clear()
{
    // Only sends the event; the notices that listen for it remove themselves.
    post(PassingNotice::removeAllHint);
}

const Album::Pages pages = {
    {"FlyHint", [](Album&) { CCCommonUtils::flyHint("quest_icon_1.png", "", localText("105576")); }},
    {"FlyCBuildTitleView",
     [](Album& a)
     {
         clear();
         UIComponent::getInstance()->showFlyCBTitleView(CCCommonUtils::getNameById("423000"), 12500, 840);
         a.pass(1s); // the smoke has gone
     }},
    {"FlyCBuildView",
     [](Album& a)
     {
         clear();
         UIComponent::getInstance()->showFlyCBView(120, 35);
         a.pass(1s);
     }},
    {"NpcTalkView",
     [](Album& a)
     {
         clear();
         a.open<NpcTalkView>(FunBuildController::getInstance()->getTalkTips());
     }},
    {"DropRdCCB", [](Album& a) { a.open<DropRdCCB>(0); }},
    {"DropSacrificeAnim", [](Album& a) { a.open<DropSacrificeAnim>(3, 5)->setPosition(middle); }},
    {"QBTitansBuildingPopUI", [](Album& a) { a.open<QBTitansBuildingPopUI>()->setPosition(middle); }},
    {"FightVictory", [](Album&) { MailController::getInstance()->showMailTips("18"); }},
    {"FlyRewardPic",
     [](Album& a)
     {
         a.pass(6s); // until the spoils of the fight have flown home
         FlyRewardPic::addFlyRewardAnim("goods", {200, 300}, "ui_gold.png", 2);
     }},
    {"FlySystemUpdateHint",
     [](Album& a)
     {
         a.pass(3s);
         // Read after the pause, so that the three seconds are not taken off the 303. The factor
         // turns seconds into milliseconds, and its decimal point makes the result a double.
         const double end = (serverTime() + 303) * 1000.0;
         CCCommonUtils::flySystemUpdateHint(end, true, "", FlyHintType::maintenance);
         a.pass(5s); // the text has rolled in
     }},
};

const Album::Chapter chapter("notices", pages);
} // namespace
