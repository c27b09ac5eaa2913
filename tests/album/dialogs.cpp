/*
 * Shows the general dialogs: plain tips, questions with one or more buttons, and confirmations
 * that list what something costs. Some pages open a view through the Album. The others call static
 * functions of YesNoDialog, which bring up the dialog themselves, so their Album parameter has no
 * name. Callbacks are given as nullptr, since the pages only show the dialogs and press nothing.
 */
#include "album/Album.h"

#include "controller/LocalController.h"
#include "view/popup/dialogs/ConfirmCoinView.h"
#include "view/popup/dialogs/ConfirmDialogView.h"
#include "view/popup/dialogs/ConfirmLackSilverView.h"
#include "view/popup/dialogs/TipsGuideView.h"
#include "view/popup/dialogs/TipsNewView.h"
#include "view/popup/dialogs/TipsView.h"
#include "view/popup/dialogs/TipsVipView.h"
#include "view/popup/dialogs/TipsWithPicView.h"
#include "view/popup/dialogs/YesNoDialog.h"

namespace
{
// Both texts live as long as the program, so the page functions can use them without capturing
// anything.
const std::string question = "Do you want to do this now?";
const std::string story =
    "Every soldier eats, and farms feed them. Build more farms before you train more soldiers.";

// A page may name its scene as a third value. TipsWithPicView does so to be shown on the world
// scene; the other entries leave the choice to the default.
const Album::Pages pages = {
    {"ConfirmCoinView", [](Album&) { YesNoDialog::gotoPayTips(); }},
    {"ConfirmDialogView",
     [](Album& a) { a.open<ConfirmDialogView>(500, 80, 20, 20000, 7, 1250, nullptr, nullptr); }},
    {"ConfirmDialogView materials",
     [](Album& a)
     {
         // With the five leading amounts at zero, only the price of 90 is left, and the two texts
         // replace the default wording.
         a.open<ConfirmDialogView>(0, 0, 0, 0, 0, 90, nullptr, nullptr, localText("102313"),
                                   localText("102126"));
     }},
    {"ConfirmLackSilverView", [](Album& a)
     { a.open<ConfirmLackSilverView>(300, 40, nullptr, nullptr, localText("111671"), localText("102349")); }},
    {"TipsGuideView", [](Album& a) { a.open<TipsGuideView>(story, 0, 1); }},
    {"TipsNewView", [](Album& a) { a.open<TipsNewView>("Upkeep", story, 0, 0, 0); }},
    {"TipsView", [](Album& a) { a.open<TipsView>(story, 0); }},
    {"TipsVipView", [](Album& a) { a.open<TipsVipView>("VIP points", story); }},
    {"YesNoDialog", [](Album&) { YesNoDialog::show(question); }},
    {"YesNoDialog price",
     [](Album&) { YesNoDialog::showButtonAndGold(question, nullptr, "Buy", 1250, "Ends in 2 h"); }},
    {"YesNoDialog queue", [](Album&)
     { YesNoDialog::showQueueConfirm(question, nullptr, "Castle:", "Wall:", 5000, 9000, "Finish", 120); }},
    {"TipsWithPicView", [](Album& a) { a.open<TipsWithPicView>("Wood"); }, SceneController::sceneWorld},
};

const Album::Chapter chapter("dialogs", pages);
} // namespace
