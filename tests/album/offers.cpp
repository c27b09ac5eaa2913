/*
 * Shows the popups that sell something: packs of gold, month cards, daily rewards and the VIP
 * views. The pages at the end go through advertise, which cuts the shared catalogue down to one
 * pack so that the advertising view has no other choice. They come last because earlier pages,
 * such as the one for pack "9002", need the others.
 */
#include "album/Album.h"
#include "controller/PopupViewController.h"

#include "controller/RewardController.h"
#include "model/GoldExchangeItem.h"
#include "view/popup/offers/FreeListView.h"
#include "view/popup/offers/GoldExchangeMoreListView.h"
#include "view/popup/offers/GoldExchangeView.h"
#include "view/popup/offers/GoldFirstPayView.h"
#include "view/popup/offers/MonthCardView.h"
#include "view/popup/offers/PanicBuyingView.h"
#include "view/popup/offers/RandPackView.h"
#include "view/popup/offers/RechargeACTVCell.h"
#include "view/popup/offers/RechargePopupView.h"
#include "view/popup/offers/RepayView.h"
#include "view/popup/offers/VipActiveView.h"
#include "view/popup/offers/VipDetailView.h"
#include "view/popup/offers/VipMainView.h"

namespace
{
constexpr int throneSale = 9004;

GoldExchangeItem& pack(const char* id)
{
    // The reference points into the shared catalogue and at throws for an unknown id. Don't keep
    // it across a call of advertise, which replaces the entries.
    return GlobalData::shared()->goldExchangeItems.at(id);
}

/** The best one is advertised: from now on there is only this one. */
void advertise(Album& a, const std::string& id, const std::string& picture = "")
{
    auto& packs = GlobalData::shared()->goldExchangeItems;
    // A copy that outlives the call, made the first time through, while the catalogue is still
    // complete.
    static auto all = packs;
    // One entry left means that an earlier call has cut the catalogue down, and then the copy must
    // not be overwritten.
    if (packs.size() > 1) // a log-in has brought them anew
        all = packs;
    // Brings back what the last call removed. After "9004" only that pack is left; without this
    // line, the call for "9012" would erase it too and leave none.
    packs = all;
    std::erase_if(packs, [&](const auto& each) { return each.first != id; });
    // Changes the catalogue's entry and not the copy, so the picture is gone again at the next
    // call. An id that is not in the catalogue throws here.
    if (!picture.empty())
        packs.at(id).popup_image = picture;
    a.open<RechargeACTVCell>(13);
}

const Album::Pages pages = {
    {"GoldExchangeView", [](Album& a) { a.open<GoldExchangeView>(); }},
    {"GoldExchangeMoreListView", [](Album& a) { a.open<GoldExchangeMoreListView>(throneSale); }},
    {"RechargeACTVCell growth", [](Album& a) { a.open<RechargeACTVCell>(20); }},
    {"RechargeACTVCell month",
     [](Album&) { PopupViewController::getInstance()->addPopupView(RechargeACTVCell::createMonthCard(13)); }},
    {"RechargeACTVCell days",
     [](Album&) { PopupViewController::getInstance()->addPopupView(RechargeACTVCell::createDailyRwd(13)); }},
    {"RechargeACTVCell first days", [](Album&)
     { PopupViewController::getInstance()->addPopupView(RechargeACTVCell::createDailyGuideRwd(13)); }},
    {"FreeListView", [](Album& a) { a.open<FreeListView>(throneSale); }},
    {"MonthCardView", [](Album& a) { a.openPanel<MonthCardView>(); }},
    {"PanicBuyingView", [](Album& a) { a.open<PanicBuyingView>(); }},
    {"RandPackView", [](Album& a) { a.open<RandPackView>(); }},
    {"RechargePopupView", [](Album& a) { a.openPanel<RechargePopupView>(&pack("9002"), "1000001"); }},
    {"RepayView", [](Album& a) { a.openPanel<RepayView>(); }},
    {"GoldFirstPayView", [](Album& a) { a.open<GoldFirstPayView>(0); }},
    {"VipActiveView", [](Album& a) { a.open<VipActiveView>(); }},
    {"VipDetailView", [](Album& a) { a.openPanel<VipDetailView>(); }},
    {"VipMainView", [](Album& a) { a.openPanel<VipMainView>(); }},
    {"RechargeACTVCell throne", [](Album& a) { advertise(a, "9004"); }},
    {"RechargeACTVCell scripted", [](Album& a) { advertise(a, "9012"); }},
    {"RechargeACTVCell first", [](Album& a) { advertise(a, "9004", "new_recharge"); }},
};

const Album::Chapter chapter("offers", pages);
} // namespace
