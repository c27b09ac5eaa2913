/*
 * Presents one alliance from the manager's recommendations as a tip with a message, a face and a
 * name, and lets the player apply to it or dismiss it. init() picks the alliance and keeps it in
 * m_alliance, from which the labels, the portrait lookup and the join request take their data. The
 * place in the list is kept in the shared AllianceManager, so a new tip goes on where the last one
 * stopped. Both buttons report the click and then take the tip down.
 */
#include "view/popup/alliance/JoinRecAllianceTipView.h"

#include "Ext/CCCommonUtils.h"
#include "Ext/CCMathUtils.h"
#include "Ext/Everyday.h"
#include "Ext/GUI/CCLabelQJ.h"
#include "Net/command/AllianceJoinCommands.h"
#include "controller/AllianceManager.h"
#include "controller/GameController.h"
#include "controller/LocalController.h"
#include "model/GlobalData.h"
#include "view/shapes/PlayerTexts.h"
#include "view/shapes/Request.h"

#include <algorithm>

namespace
{
// The first line comes twice as often.
constexpr const char* msg[] = {"102386", "102386", "102389", "102391", "102393"};
constexpr const char* iconMan[] = {"g008", "g024", "g026", "g032", "g041"};
constexpr const char* iconWoman[] = {"g007", "g012", "g015", "g038", "g044", "g046"};

AllianceManager* manager()
{
    return AllianceManager::getInstance();
}

/** In turn, or by chance while several speak the player's language. */
int choose()
{
    const auto& alliances = manager()->recAllianceList;
    const std::string language =
        CCCommonUtils::getLanguageByLangId(LocalController::shared()->getLanguageFileName());
    const auto fitting = static_cast<int>(
        std::ranges::count(alliances, language, [](const auto& alliance) { return alliance->language; }));
    if (fitting > 0)
        return fitting > 1 ? GlobalData::shared()->getRand(0, 10000) % (fitting - 1) : 0;
    // The index is one past the alliance shown last. With three alliances the tips show 0, 1 and
    // 2; the stored 3 is then past the end, and the turn starts again at 0. The test also covers a
    // list that has become shorter.
    const int next = manager()->recAllianceIndex;
    return next < static_cast<int>(alliances.size()) ? next : 0;
}

/** Of the other sex than the player's own picture. */
const char* stockPicture(int index)
{
    // A picture that is not in iconMan, whatever it is, leads to a man as the speaker.
    const bool isMan = std::ranges::find(iconMan, player().pic) != std::end(iconMan);
    // The remainder keeps a list position within the icons: position 7 gives 7 % 6 = 1, "g012", or
    // 7 % 5 = 2, "g026".
    return isMan ? iconWoman[index % std::size(iconWoman)] : iconMan[index % std::size(iconMan)];
}
} // namespace

JoinRecAllianceTipView* JoinRecAllianceTipView::create()
{
    return createWith<JoinRecAllianceTipView>(&JoinRecAllianceTipView::init);
}

bool JoinRecAllianceTipView::init()
{
    // Has to come first, as choose() returns 0 even for an empty list, and there would be no entry
    // at 0.
    if (manager()->recAllianceList.empty())
        return false;
    const int index = choose();
    m_alliance = manager()->recAllianceList[index];
    // Also stored after a choice by language, so the turn goes on from there once no alliance
    // speaks the player's language.
    manager()->recAllianceIndex = index + 1;
    load();
    m_allianceLabel->setString(plainLine("(" + m_alliance->abbr + ") " + m_alliance->name));
    m_infoLabel->setString(localText(msg[CCMathUtils::getRandomInt(0, std::size(msg) - 1)]));
    m_talkBtnTileLabel->setString(localText("110031"));
    // The stock picture goes up first, so the tip has a face even while no url is known for the
    // alliance.
    showPicture(stockPicture(index), 90);
    m_nameLabel->setString(speaker());
    if (const auto url = manager()->headUrlMap.find(m_alliance->uid); url != manager()->headUrlMap.end())
        showPortrait(url->second, 102);
    else
        manager()->startGetAllianceUrl(m_alliance->uid);
    return true;
}

std::string JoinRecAllianceTipView::speaker() const
{
    // find() leaves the shared map as it is, where operator[] would add an empty name for this
    // uid.
    const auto name = manager()->headNameMap.find(m_alliance->uid);
    return name == manager()->headNameMap.end() ? "" : name->second;
}

void JoinRecAllianceTipView::onJoinBtnClick(RefObject* /*sender*/, unsigned /*event*/)
{
    GameController::callQMApi("action=joinAllianceTip_join");
    request(this, new ApplyAllianceCommand(m_alliance->uid)).then(&JoinRecAllianceTipView::applied);
    removeFromParent();
}

void JoinRecAllianceTipView::applied(ValueDict* /*params*/)
{
    AllianceManager::joinAllianceSuccess(m_alliance->name);
}

void JoinRecAllianceTipView::onCloseBtnClick(RefObject* /*sender*/, unsigned /*event*/)
{
    GameController::callQMApi("action=joinAllianceTip_close");
    removeFromParent();
}
