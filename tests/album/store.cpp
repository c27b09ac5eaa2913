/*
 * Lists the pages of the shop, bag and trader screens. Where a screen needs more than opening, the
 * page takes the game's own way to it: a static show, a command to the server or a press on a
 * cell's button. The chapter names no begin step, so each page sets up what it needs.
 */
#include "album/Album.h"

#include "Ext/CCCommonUtils.h"
#include "Net/command/CommodityCommands.h"
#include "controller/CommodityController.h"
#include "kit/Find.h"
#include "view/popup/store/CommodityBoxDlg.h"
#include "view/popup/store/CommodityView.h"
#include "view/popup/store/MerchantView.h"
#include "view/popup/store/StoreBuyConfirmDialog.h"
#include "view/popup/store/StoreMallCellTip.h"
#include "view/popup/store/StoreView.h"
#include "view/popup/store/ToolCreateView.h"
#include "view/popup/store/ToolNumSelectView.h"

namespace
{
// The same item as the text "200201" in the pages below, here as a number for ToolNumSelectView.
constexpr int speedUp = 200201;

const Album::Pages pages = {
    {"StoreView", [](Album& a) { a.openPanel<StoreView>(StoreView::alwaysShop, StoreView::speedUps); }},
    {"StoreView bag", [](Album& a) { a.openPanel<StoreView>(StoreView::bagIfFilled, StoreView::speedUps); }},
    {"StoreBuyConfirmDialog",
     [](Album&)
     {
         StoreBuyConfirmDialog::show(CCCommonUtils::getIcon("200201"), "Speed-up",
                                     "Shortens a job by five minutes.", 50, 1, nullptr, {320, 500},
                                     StoreBuyConfirmDialog::gold, 1)
             ->showSliderBar(20);
     }},
    {"StoreMallCellTip",
     [](Album& a)
     {
         // Three entries parted by |, each an item and a number parted by a semicolon: the first
         // is 200201 with 15.
         a.open<StoreMallCellTip>("200201;15|200202;1|200203;4", "Box", 0, HorizontalAlignment::center)
             ->setPosition(100, 450);
     }},
    {"CommodityView",
     [](Album&) { (new CommodityGetCommand(CommodityController::stallTapped))->sendAndRelease(); }},
    {"CommodityBoxDlg",
     [](Album& a)
     {
         // Must be set before the next statement, which opens CommodityView and at once presses
         // the button of a cell in it.
         CommodityController::getInstance()->m_traderType = 2; // who sells boxes
         a.press(findIn<CommodityCell>(a.openPanel<CommodityView>()), "onPayBtn");
     }},
    {"MerchantView", [](Album& a) { a.openPanel<MerchantView>(); }},
    {"ToolCreateView", [](Album& a) { a.open<ToolCreateView>(); }},
    {"ToolNumSelectView", [](Album& a) { a.open<ToolNumSelectView>(speedUp, ToolNumSelectView::use); }},
};

const Album::Chapter chapter("store", pages);
} // namespace
