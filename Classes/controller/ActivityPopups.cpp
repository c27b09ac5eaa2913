/*
 * Decides whether a pop-up greets the player on entering the game, and opens the pop-ups of
 * offers, daily rewards and events. initViewConfig fills m_popRotation, a list with one entry for
 * each greeting of the day. showEnterView takes the entry at today's position, which is kept in
 * UserDefaults, removes the kinds that have nothing to show and draws one of the rest by weight.
 * The position moves on when a pop-up has been opened.
 */
#include "Ext/CCCommonUtils.h"
#include "Ext/CCSafeNotificationCenter.h"
#include "Ext/CC_ITOA.h"
#include "Ext/Everyday.h"
#include "controller/ActivityController.h"
#include "controller/GuideController.h"
#include "controller/LuaController.h"
#include "controller/PortActController.h"
#include "engine/base/BoxedValue.h"
#include "engine/files/UserDefaults.h"
#include "model/GlobalData.h"
#include "model/GoldExchangeItem.h"
#include "model/MonthCardInfo.h"
#include "view/popup/events/ActivityPopupView.h"
#include "view/popup/offers/RechargeACTVCell.h"
#include "view/popup/offers/VipUtil.h"

#include <algorithm>

namespace
{
// Holds the nextDayTime of the day for which positionKey counts. Another value there means that a
// new day has begun.
constexpr const char* dayMarkKey = "recharge.actv.tomorrow.time.mark";
constexpr const char* positionKey = "recharge.actv.popup.view.idx";
constexpr int greetingOffer = 14; // the kind of `RechargeACTVCell`

/** What has something to show now. */
struct Due
{
    bool signIn = false;
    bool newPlayerSignIn = false;
    bool monthCard = false;
    bool salePack = false;
    bool goldPack = false;
    bool event = false;

    // An item is turned down when it names a kind that isn't due. One that names none of these
    // kinds passes, since there is nothing to hold against it.
    bool allows(const std::string& item) const
    {
        const std::pair<const char*, bool> kinds[] = {{"sign_pop", signIn || newPlayerSignIn},
                                                      {"month_pop", monthCard},
                                                      {"gift_pop", salePack || goldPack},
                                                      {"event_pop", event}};
        return std::ranges::all_of(kinds, [&item](const auto& kind)
                                   { return kind.second || item.find(kind.first) == std::string::npos; });
    }
};

/** How many pop-ups have greeted the player today. */
int readTodaysPosition()
{
    const std::string mark = CC_ITOA(GlobalData::shared()->nextDayTime);
    UserDefaults* defaults = UserDefaults::shared();
    if (defaults->getText(dayMarkKey) == mark)
        return defaults->getInt(positionKey);
    defaults->setText(dayMarkKey, mark);
    defaults->setInt(positionKey, 0); // or yesterday's would be back when nothing shows now
    defaults->flush();
    return 0;
}

bool isSignInDue()
{
    const GlobalData* global = GlobalData::shared();
    const PortActController* port = PortActController::getInstance();
    // Day 0 alone doesn't hold the sign-in back: the new player's rewards must also be there and
    // the guide_3 test must apply.
    const bool isFirstDay = CCCommonUtils::isTestPlatformAndServer("guide_3") && port->m_newPlayerDay == 0 &&
                            !port->m_newPlayerRewards.empty();
    // showDailyRwd clears showDailyRewardPending, so the sign-in is no longer due once that pop-up
    // has been opened.
    return port->m_isValid == 0 && global->showDailyRewardPending && global->facebookGiftValue == 1 &&
           !GuideController::share()->isInTutorial() && !isFirstDay;
}

void findOffers(Due& due)
{
    GlobalData* global = GlobalData::shared();
    // The flags are gathered with |=, so one fitting offer is enough and a later one can't take it
    // back.
    for (const auto& [id, offer] : global->goldExchangeItems)
    {
        if (offer.popup == 0)
            continue;
        const bool isOnSale = !offer.bought && offer.end > worldTime();
        if (offer.type == "5")
        {
            // A month card counts while its canReward is false, whatever the offer's end time. An
            // offer without an entry in monthCards doesn't count.
            const auto card = global->monthCards.find(offer.id);
            due.monthCard |= card != global->monthCards.end() && !card->second.canReward();
        }
        else if (offer.type == "3")
        {
            due.salePack |= isOnSale && offer.popup_image != "close";
        }
        else if (offer.type == "1")
        {
            due.goldPack |= isOnSale && offer.popup_image != "hide" && !offer.popup_image.empty() &&
                            LuaController::getInstance()->showNoramlIcon(offer.popup_image);
        }
    }
}

/** One of the entry's kinds that are due, by weight; empty when none has any. */
std::string drawKind(const std::string& entry, const Due& due)
{
    // Each kind is kept with the running total of the weights up to it. From
    // "sign_pop;30|gift_pop;10|event_pop;60" with no gift due, the ends are 30 and 90: a draw of 0
    // to 29 gives sign_pop, 30 to 89 gives event_pop. A weight of 0 leaves a range that no draw
    // can hit.
    std::vector<std::pair<std::string, int>> rangeEnds;
    int total = 0;
    for (const std::string& item : CCCommonUtils::splitString(entry, "|"))
    {
        const std::vector<std::string> parts = CCCommonUtils::splitString(item, ";");
        if (parts.size() < 2 || !due.allows(item))
            continue;
        total += wholeOf(parts[1]);
        rangeEnds.emplace_back(parts[0], total);
    }
    if (total <= 0)
        return "";
    // The draw has to stay below the total, or find_if would have no range to return.
    const int drawn = GlobalData::shared()->getRand(0, total);
    return std::ranges::find_if(rangeEnds, [drawn](const auto& range) { return drawn < range.second; })
        ->first;
}
} // namespace

void ActivityController::initViewConfig(ValueDict* popRate)
{
    m_popRotation.clear();
    std::string entry;
    // Reads k1, k2 and so on up to the first number that is missing, so a gap ends the list. An
    // empty entry is skipped without ending it.
    for (int n = 1; popRate && popRate->read("k" + std::to_string(n), entry); ++n)
        if (!entry.empty())
            m_popRotation.push_back(entry);
    if (m_popRotation.empty())
        m_popRotation.emplace_back("gift_pop;10");
}

void ActivityController::showEnterView()
{
    const int position = readTodaysPosition();
    Due due;
    due.signIn = isSignInDue();
    due.newPlayerSignIn = PortActController::getInstance()->canPopNewRDView();
    findOffers(due);
    due.event = !getRunningPopEvent().empty() && GlobalData::shared()->activityPopupTimes <= m_eventPopTimes;

    std::string kind;
    // Past the end of the list the last entry goes on being used: with three entries, the fifth
    // greeting of a day has position 4 and takes index 2.
    if (!m_popRotation.empty())
        kind = drawKind(m_popRotation[std::min<size_t>(position, m_popRotation.size() - 1)], due);
    // A due sale pack is the fallback when the draw gives nothing, even if today's entry doesn't
    // list gift_pop.
    if (kind == "sign_pop" && due.newPlayerSignIn)
        kind = "sign_pop_guide";
    else if (kind.empty() && due.salePack)
        kind = "gift_pop";
    // Returning here leaves the position as it was, so the next time on the same day tries the
    // same entry again.
    if (kind.empty())
        return;
    showEnterViewByType(kind);
    UserDefaults::shared()->setInt(positionKey, position + 1);
    UserDefaults::shared()->flush();
}

/** All kinds share one pop-up, which chooses its offer itself. */
void ActivityController::showEnterViewByType(const std::string& /*kind*/)
{
    openPopup(RechargeACTVCell::create(greetingOffer));
}

// Gives the ids with a semicolon behind each, as in "12;15;". Both ends of an event's time belong
// to it, and an event with 0 for both is running at any time.
std::string ActivityController::getRunningPopEvent()
{
    const int now = GlobalData::shared()->changeTime(serverTime());
    std::string ids;
    for (const ActivityEventObj* event : listedEvents())
    {
        const bool isTimeless = event->startTime == 0 && event->endTime == 0;
        if (event->popup != 0 && (isTimeless || (event->startTime <= now && now <= event->endTime)))
            ids += event->id + ";";
    }
    return ids;
}

std::string ActivityController::getRandomPopActId()
{
    const std::vector<std::string> ids = CCCommonUtils::splitString(getRunningPopEvent(), ";");
    return ids.empty() ? "" : ids[GlobalData::shared()->getRand(0, static_cast<int>(ids.size()))];
}

void ActivityController::showRandomActPop()
{
    // The id is empty when no event is running, and then nothing opens.
    if (const std::string id = getRandomPopActId(); !id.empty())
        openPopup(ActivityPopupView::create(id));
}

void ActivityController::showDailyRwd(RefObject* /*unused*/)
{
    // Stops listening first, so that later dataInit messages don't open the pop-up again through
    // this observer.
    CCSafeNotificationCenter::sharedNotificationCenter()->removeObserver(this, PortActController::dataInit);
    openPopup(RechargeACTVCell::createDailyRwd(greetingOffer));
    GlobalData::shared()->showDailyRewardPending = false;
}

void ActivityController::enterGameOpenView(int kind)
{
    if (kind == 1)
        VipUtil::showVIPActiveView();
}
