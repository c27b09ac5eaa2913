#include "album/Album.h"

#include "Ext/CCCommonUtils.h"
#include "Ext/GUI/CCLabelQJ.h"
#include "controller/LocalController.h"
#include "controller/MailController.h"
#include "view/guiExt/DropRdCCB.h"
#include "view/guiExt/DropSacrificeAnim.h"
#include "view/guiExt/FlyRewardPic.h"
#include "view/guiExt/FlySystemUpdateHint.h"
#include "view/guiExt/NpcTalkView.h"
#include "view/popup/hud/UIComponent.h"
#include "view/titans/QBTitansBuildingPopUI.h"
#include "view/titans/QBTitansDropGoldUI.h"

namespace
{
const Point middle(320, 568);

const Album::Pages pages = {
    {"FlyHint", [](Album&) { CCCommonUtils::flyHint("quest_icon_1.png", "", localText("105576")); }},
    {"FlyCBuildTitleView",
     [](Album&) { UIComponent::getInstance()->showFlyCBTitleView("Barracks level 7", 12500, 840); }},
    {"FlyCBuildView", [](Album&) { UIComponent::getInstance()->showFlyCBView(120, 35); }},
    {"FlySystemUpdateHint",
     [](Album& a)
     {
         const double end = (GlobalData::shared()->getTimeStamp() + 303) * 1000.0;
         CCCommonUtils::flySystemUpdateHint(end, true, "", FlyHintType::maintenance);
         a.pass(3s);
     }},
    {"FightVictory", [](Album&) { MailController::getInstance()->showMailTips("18"); }},
    {"NpcTalkView", [](Album& a)
     { a.open<NpcTalkView>("My lord, the granaries are full. Now is the time to train more soldiers."); }},
    {"DropRdCCB", [](Album& a) { a.open<DropRdCCB>(0)->setPosition(middle); }},
    {"DropSacrificeAnim", [](Album& a) { a.open<DropSacrificeAnim>(3, 5)->setPosition(middle); }},
    {"FlyRewardPic",
     [](Album&) { FlyRewardPic::addFlyRewardAnim("goods", {200, 300}, "ui_gold.png", 2); }},
    {"QBTitansBuildingPopUI", [](Album& a) { a.open<QBTitansBuildingPopUI>()->setPosition(middle); }},
};

const Album::Chapter chapter("notices", pages);
} // namespace
