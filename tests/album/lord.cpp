/*
 * Shows the popups for the lord's profile, portrait, skills and new level. The deeper pages are
 * reached step by step: openDetails goes through openProfile and taps on, and the page of the
 * badge goes through openDetails, so a changed wait or node name in one helper reaches every page
 * built on it. The skill pages rely on the abilities that the chapter gives the lord at the end.
 */
#include "album/Album.h"
#include "controller/PopupViewController.h"

#include "Ext/CCLoadSprite.h"
#include "controller/GeneralManager.h"
#include "model/GeneralInfo.h"
#include "model/GlobalData.h"
#include "view/popup/lord/AttInfoView.h"
#include "view/popup/lord/ChangePicPopupView.h"
#include "view/popup/lord/GeneralCustomPicView.h"
#include "view/popup/lord/GeneralSkillListPopUpView.h"
#include "view/popup/lord/GeneralSkillUpdatePopUpView.h"
#include "view/popup/lord/GeneralsPopupView.h"
#include "view/popup/lord/PlayerInfoBtnPopUpView.h"
#include "view/popup/lord/RoleInfoView.h"
#include "view/popup/lord/UseCKFSkillView.h"
#include "view/popup/lord/UseSkillPopUpView.h"
#include "view/popup/lord/UserUpgradeView.h"

namespace
{
constexpr const char* mirela = "1000002"; // a celebrity

// Asks for the uid when a page runs. A constant beside mirela would be filled before main starts,
// when nobody has logged in yet.
const std::string& self()
{
    return GlobalData::shared()->playerInfo.uid;
}

/** Once workers have loaded the sheets with his bust, and it has faded in. */
void openProfile(Album& a, const std::string& uid)
{
    GeneralsPopupView::createInfoByUid(uid);
    a.pass(1s);
    // Both sheets are awaited whoever is shown, so the player's own profile and a stranger's can
    // share this helper.
    a.await([] { return CCLoadSprite::getSF("g044_bust.png") && CCLoadSprite::getSF("g026_bust.png"); });
    a.pass(1s);
}

void openDetails(Album& a, const std::string& uid)
{
    openProfile(a, uid);
    // openProfile returns nothing, so the view is fetched as the topmost one; nothing else may
    // have opened over it by then.
    a.tap(a.top<GeneralsPopupView>(), "m_clickNode4");
    a.pass(2s);
}

void openTree(Album& a, const char* tree, const char* building)
{
    // The lord is asked for when the page runs, so the tree shows the abilities that the chapter
    // has given him.
    a.openPanel<GeneralSkillListPopUpView>(GeneralManager::getLord(), tree, building, "");
}

void openSkill(Album& a, const char* id)
{
    // The skill is looked up in the same lord who is passed as its owner, so the two always belong
    // together.
    a.open<GeneralSkillUpdatePopUpView>(GeneralManager::getLord()->findSkill(id), GeneralManager::getLord());
}

const Album::Pages pages = {
    {"GeneralsPopupView", [](Album& a) { openProfile(a, self()); }},
    {"GeneralsPopupView other", [](Album& a) { openProfile(a, mirela); }},
    {"RoleInfoView", [](Album& a) { openDetails(a, self()); }},
    {"RoleInfoView other", [](Album& a) { openDetails(a, mirela); }},
    {"QJSupermanTip",
     [](Album& a)
     {
         openDetails(a, mirela);
         a.tap(a.top<RoleInfoView>(), "m_renzhengSp");
     }},
    {"AttInfoView",
     [](Album& a) { a.open<AttInfoView>(GeneralManager::getInstance()->m_detailAreas.at(2).at(1)); }},
    {"ChangePicPopupView", [](Album& a) { a.open<ChangePicPopupView>(); }},
    {"GeneralCustomPicView", [](Album& a) { a.open<GeneralCustomPicView>(); }},
    {"PlayerInfoBtnPopUpView",
     [](Album&)
     {
         // Created and added by hand, unlike the pages around it, because the buttons have to be
         // put in between the two steps.
         auto* menu = PlayerInfoBtnPopUpView::create("");
         menu->InitCommonBtns("Mirela", mirela, true);
         PopupViewController::getInstance()->addPopupView(menu);
     }},
    {"GeneralSkillListPopUpView", [](Album& a) { openTree(a, "50000", "423000"); }},
    {"GeneralSkillListPopUpView economy", [](Album& a) { openTree(a, "50001", "404000"); }},
    {"GeneralSkillListPopUpView support", [](Album& a) { openTree(a, "50002", "403000"); }},
    {"GeneralSkillListPopUpView unlearning",
     [](Album& a)
     {
         openTree(a, "50000", "423000");
         // The tree has just been opened and is on top, so the press reaches it.
         a.press(a.top<GeneralSkillListPopUpView>(), "onSkillReset");
     }},
    {"GeneralSkillUpdatePopUpView", [](Album& a) { openSkill(a, "610100"); }},
    {"GeneralSkillUpdatePopUpView learned", [](Album& a) { openSkill(a, "600100"); }},
    {"GeneralSkillUpdatePopUpView locked", [](Album& a) { openSkill(a, "602700"); }},
    {"UseSkillPopUpView", [](Album& a) { a.open<UseSkillPopUpView>(); }},
    {"UserUpgradeView", [](Album& a) { a.open<UserUpgradeView>(); }},
    {"UseCKFSkillView", [](Album& a) { a.open<UseCKFSkillView>(); }, SceneController::sceneWorld},
};

// Fixes the skills, so that the skill pages look alike on any account. The learned page opens
// 600100, which has 5 here, and the plain one 610100, which has 2; the locked page opens 602700,
// which is in none of the three lists. Whoever changes these numbers changes what those pages
// show.
const Album::Chapter chapter("lord", pages,
                             {.player = R"({"userGenerals": [{"uuid": "g1", "generalId": 240001,
    "level": 12, "att": 12, "defence": 12, "hp": 100, "exp": 640, "maxExp": 1500, "pos": 1, "num": 1, "skill": [],
    "ability": [{"id": 50000, "600100": 5, "600300": 1, "601000": 1},
                {"id": 50001, "610100": 2, "610700": 1, "612000": 1}, {"id": 50002, "622300": 1}]}]})"});
} // namespace
