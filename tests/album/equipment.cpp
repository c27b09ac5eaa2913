/*
 * Shows the views for wearing, forging and taking apart equipment, and for its materials and
 * crystals. The pages name pieces in two ways: by the number of a kind, such as sword, or by the
 * uuid of a piece the player owns. Those pieces come from the player data given with the chapter,
 * so the uuids in the pages and in that data must match. Views made by a special creating function
 * go straight to PopupViewController.
 */
#include "album/Album.h"
#include "controller/PopupViewController.h"

#include "kit/Find.h"
#include "view/popup/equipment/EquipBreakItemView.h"
#include "view/popup/equipment/EquipConfrimView.h"
#include "view/popup/equipment/EquipFinishView.h"
#include "view/popup/equipment/EquipInfoView.h"
#include "view/popup/equipment/EquipNewUseView.h"
#include "view/popup/equipment/EquipSiteView.h"
#include "view/popup/equipment/EquipmentBagView.h"
#include "view/popup/equipment/EquipmentCreateView.h"
#include "view/popup/equipment/EquipmentListView.h"
#include "view/popup/equipment/LongJingCell.h"
#include "view/popup/equipment/LongJingStoreView.h"
#include "view/popup/equipment/MateCreateView.h"
#include "view/popup/equipment/MaterialInfoView.h"
#include "view/popup/equipment/SelTipView.h"

namespace
{
// Numbers of kinds, not of owned pieces, so these pages work whether or not the player has such a
// sword.
constexpr int sword = 1001015;
constexpr int knightsSword = 1001115;
constexpr int crystalSite = 6;
// The material pages count from here: MaterialInfoView is opened with bronze + 5, which is 201015,
// and MateCreateView with 201010 itself.
constexpr int bronze = 201010;

// The text for EquipBreakItemView holds three entries parted by semicolons, each a material and a
// number parted by a bar: "201010|3" is the first.
const Album::Pages pages = {
    {"EquipSiteView", [](Album& a) { a.openPanel<EquipSiteView>(); }},
    {"EquipmentListView", [](Album& a) { a.openPanel<EquipmentListView>(0); }},
    {"SelTipView", [](Album& a) { a.open<SelTipView>(1, -1); }},
    {"EquipmentCreateView", [](Album& a) { a.openPanel<EquipmentCreateView>(sword); }},
    {"EquipmentCreateView second", [](Album& a) { a.openPanel<EquipmentCreateView>(knightsSword); }},
    {"EquipFinishView", [](Album& a) { a.open<EquipFinishView>(sword); }},
    {"EquipNewUseView", [](Album& a) { a.openPanel<EquipNewUseView>(0, 0); }},
    {"EquipNewUseView crystal", [](Album& a) { a.openPanel<EquipNewUseView>(crystalSite, 0); }},
    {"EquipmentBagView", [](Album& a) { a.openPanel<EquipmentBagView>(false); }},
    {"EquipmentBagView equipment",
     [](Album& a)
     {
         // The bag opens on its first tab, and the press switches it to equipment. press takes the
         // name of a handler, whereas tap takes the name of a member.
         auto* bag = a.openPanel<EquipmentBagView>(false);
         a.pass(500ms);
         a.press(bag, "onClickEquiBtn");
     }},
    {"EquipInfoView worn", [](Album& a) { a.open<EquipInfoView>("e1"); }},
    {"EquipInfoView", [](Album& a) { a.open<EquipInfoView>("e3"); }},
    {"EquipInfoView crystal", [](Album& a) { a.open<EquipInfoView>("e20"); }},
    {"EquipInfoView pieces",
     [](Album&) {
         // These variants come from static creating functions rather than a constructor, so the
         // finished view is handed to the controller instead of going through a.open.
         PopupViewController::getInstance()->addPopupView(
             EquipInfoView::createWithBrokenEquip(1003010, 4, 1));
     }},
    {"EquipInfoView best pieces",
     [](Album&) {
         PopupViewController::getInstance()->addPopupView(
             EquipInfoView::createWithBrokenEquip(1003015, 4, 0));
     }},
    {"EquipInfoView kind", [](Album&)
     { PopupViewController::getInstance()->addPopupView(EquipInfoView::createWithEquipId(sword)); }},
    {"EquipConfrimView", [](Album& a) { a.open<EquipConfrimView>("e3"); }},
    {"EquipBreakItemView", [](Album& a) { a.open<EquipBreakItemView>("201010|3;201031|1;201052|2"); }},
    {"MaterialInfoView", [](Album& a) { a.open<MaterialInfoView>(bronze + 5); }},
    {"MateCreateView", [](Album& a) { a.openPanel<MateCreateView>(bronze, 0, 0, 0); }},
    {"MateCreateView pieces",
     [](Album& a) { a.openPanel<MateCreateView>(1003010, MateCreateView::ofPieces, 4, 1); }},
    {"LongJingStoreView", [](Album& a) { a.openPanel<LongJingStoreView>(0, 1); }},
    {"LongJingBuyView",
     [](Album& a)
     {
         // The buying view is reached through the store: after a second for the cells to appear,
         // the buy button of the first cell found is tapped.
         auto* store = a.openPanel<LongJingStoreView>(0, 1);
         a.pass(1s);
         a.tap(findIn<LongJingCell>(store), "m_buyBtnSpr1");
     }},
};

// The pages open e1, e3 and e20 by uuid, so these must stay. e1 has "on" at 1 and serves the page
// of a worn piece, while e3 has 0 and shows the same view for one in the bag. e20 is the crystal
// and carries two extra properties parted by a bar, each with three values parted by commas.
// 1003010 is there four times under different uuids, as each piece is an entry of its own.
const Album::Chapter chapter("equipment", pages, {.player = R"({"equip": [
    {"uuid": "e1", "itemId": 1001011, "on": 1}, {"uuid": "e2", "itemId": 1001031, "on": 1},
    {"uuid": "e3", "itemId": 1001014, "on": 0}, {"uuid": "e4", "itemId": 1001023, "on": 0},
    {"uuid": "e11", "itemId": 1003010, "on": 0}, {"uuid": "e12", "itemId": 1003010, "on": 0},
    {"uuid": "e13", "itemId": 1003010, "on": 0}, {"uuid": "e14", "itemId": 1003010, "on": 0},
    {"uuid": "e15", "itemId": 1003011, "on": 0},
    {"uuid": "e20", "itemId": 1002012, "on": 0, "extraProperty": "69,1.5,119913|121,2,119914"}]})"});
} // namespace
