/*
 * Lists the pages of the settings screens, each a title with a function that brings up one screen
 * in the state to be shown. Many are a single call to openPanel or open, whose arguments go on to
 * the screen; others first let time pass, press a button by its handler's name or ask the server
 * for data. The chapter at the end takes the whole list together with a change to the player.
 */
#include "album/Album.h"

#include "controller/WorldController.h"
#include "model/GlobalData.h"
#include "view/popup/settings/CDkeyPopUpView.h"
#include "view/popup/settings/ChangeNickNameView.h"
#include "view/popup/settings/ChangePicView.h"
#include "view/popup/settings/ChangeServeView.h"
#include "view/popup/settings/EvaluationView.h"
#include "view/popup/settings/FiveStarTaskView.h"
#include "view/popup/settings/FlagSettingView.h"
#include "view/popup/settings/HelpView.h"
#include "view/popup/settings/HowToPlayView.h"
#include "view/popup/settings/InnerSettingView.h"
#include "view/popup/settings/IntroPopUpView.h"
#include "view/popup/settings/KoreaPermitPopUPView.h"
#include "view/popup/settings/LanguageSettingView.h"
#include "view/popup/settings/LoginServiceView.h"
#include "view/popup/settings/MODContactView.h"
#include "view/popup/settings/MODLanguageView.h"
#include "view/popup/settings/MODManagerPopUpView.h"
#include "view/popup/settings/MODView.h"
#include "view/popup/settings/PushSettingView.h"
#include "view/popup/settings/RegisterView.h"
#include "view/popup/settings/SetAccountNextView.h"
#include "view/popup/settings/SetAccountView.h"
#include "view/popup/settings/SettingPopUpView.h"
#include "view/popup/settings/ShieldUnlockPopUpView.h"
#include "view/popup/settings/SocialPopUpView.h"
#include "view/popup/settings/SuggestionView.h"
#include "view/popup/settings/WarningView.h"

namespace
{
// Given twice to KoreaPermitPopUPView, once for each of its two lists, while its three texts stay
// empty.
const std::vector<std::string> terms = {"1. Be fair to everybody.", "2. Play with one account only."};

// Entries may open the same class in different states, and the title then gets a word more:
// SetAccountNextView comes with bind and with switchAccount, MODManagerPopUpView with 0 and with
// 1.
const Album::Pages pages = {
    {"SettingPopUpView", [](Album& a) { a.openPanel<SettingPopUpView>(); }},
    {"SetAccountView", [](Album& a) { a.openPanel<SetAccountView>(); }},
    {"SetAccountNextView", [](Album& a) { a.openPanel<SetAccountNextView>(SetAccountNextView::bind); }},
    {"SetAccountNextView switch",
     [](Album& a) { a.openPanel<SetAccountNextView>(SetAccountNextView::switchAccount); }},
    {"LanguageSettingView", [](Album& a) { a.openPanel<LanguageSettingView>(); }},
    {"PushSettingView", [](Album& a) { a.openPanel<PushSettingView>(); }},
    {"InnerSettingView", [](Album& a) { a.openPanel<InnerSettingView>(); }},
    {"FlagSettingView", [](Album& a) { a.openPanel<FlagSettingView>(); }},
    {"ShieldUnlockPopUpView", [](Album& a) { a.openPanel<ShieldUnlockPopUpView>(); }},
    {"SocialPopUpView", [](Album& a) { a.openPanel<SocialPopUpView>(); }},
    {"SuggestionView", [](Album& a) { a.openPanel<SuggestionView>(); }},
    {"HelpView", [](Album& a) { a.open<HelpView>(); }},
    {"LoginServiceView", [](Album& a) { a.openPanel<LoginServiceView>(3); }},
    {"ChangeServeView", [](Album& a) { a.openPanel<ChangeServeView>(); }},
    {"ChangeServeGMView", [](Album& a) { a.openPanel<ChangeServeGMView>(); }},
    {"HowToPlayView",
     [](Album& a)
     {
         a.open<HowToPlayView>();
         a.pass(1s); // it unrolls
     }},
    {"CDkeyPopUpView", [](Album& a) { a.open<CDkeyPopUpView>(); }},
    {"ChangeNickNameView", [](Album& a) { a.open<ChangeNickNameView>(); }},
    {"ChangePicView", [](Album& a) { a.open<ChangePicView>(); }},
    {"EvaluationView", [](Album& a) { a.open<EvaluationView>(); }},
    {"FiveStarTaskView", [](Album& a) { a.open<FiveStarTaskView>(); }},
    {"KoreaPermitPopUPView", [](Album& a) { a.open<KoreaPermitPopUPView>("", "", terms, "", terms); }},
    {"RegisterView", [](Album& a) { a.open<RegisterView>(); }},
    {"WarningView", [](Album& a)
     { a.open<WarningView>("Change of account", "Another lord will rule this device.", nullptr); }},
    {"MODContactView", [](Album& a) { a.openPanel<MODContactView>(); }},
    {"MODLanguageView2",
     [](Album& a)
     {
         // Goes by the button of the contact panel, as a player would, whereas the next entry
         // opens MODLanguageView directly. The panel is kept in a variable because press needs it
         // as the owner of the handler.
         auto* panel = a.openPanel<MODContactView>();
         a.pass(1s);
         a.press(panel, "onClickLanBtn");
     }},
    {"MODLanguageView", [](Album& a) { a.openPanel<MODLanguageView>(); }},
    {"IntroPopUpView", [](Album& a) { a.openPanel<IntroPopUpView>(); }},
    {"MODView", [](Album& a) { a.openPanel<MODView>(); }},
    {"MODManagerPopUpView", [](Album& a) { a.openPanel<MODManagerPopUpView>(0); }},
    {"MODManagerPopUpView list",
     [](Album& a)
     {
         // The list is asked for first and gets a second to arrive; if the panel were opened at
         // once, it could be built before the answer is there.
         WorldController::getInstance()->getServerList();
         a.pass(1s);
         a.openPanel<MODManagerPopUpView>(1);
     }},
};

// The pages get a player whose gmFlag is 4, laid down here for the whole chapter, so that no
// single page has to set it.
const Album::Chapter chapter("settings", pages, {.player = R"({"user": {"gmFlag": 4}})"});
} // namespace
