/*
 * Lists alliances by power, kills or zones, and looks up the one that is tapped. init() picks the
 * title and the request by type, sets up the table and asks for the data; when
 * AllianceRankingCommand::received is posted, updateInfo() copies the shared ranking into m_data
 * and reloads the table. A tap on a row searches for the alliance by name and opens a panel on the
 * match.
 */
#include "view/popup/alliance/AllianceRankView.h"

#include "Ext/CCLoadSprite.h"
#include "Ext/CC_ITOA.h"
#include "Ext/Everyday.h"
#include "Ext/GUI/CCLabelQJ.h"
#include "Net/command/AllianceListCommands.h"
#include "Net/command/RankingCommands.h"
#include "controller/LocalController.h"
#include "engine/draw/NineSprite.h"
#include "engine/draw/Sprite.h"
#include "engine/text/SystemLabel.h"
#include "model/AllianceRankInfo.h"
#include "model/GlobalData.h"
#include "view/popup/alliance/AllianceFlagPar.h"
#include "view/popup/alliance/CheckAllianceInfoView.h"
#include "view/shapes/ListView.h"
#include "view/shapes/OnStage.h"
#include "view/shapes/Request.h"

namespace
{
enum Type
{
    byPower = 1,
    byKills = 2,
    byZones = 3
};
// A holdTileNum with this value is shown as an empty text, not as -1.
constexpr int untold = -1;
} // namespace

AllianceRankView* AllianceRankView::create(int type)
{
    return createWith<AllianceRankView>(&AllianceRankView::init, type);
}

bool AllianceRankView::init(int type)
{
    m_type = type;
    // Type 1 gives firstOfAlliances and type 3 gives firstOfAlliances + 2, so the three categories
    // must follow one another in the order of Type.
    Kind kind{.category = RankingCategory::firstOfAlliances + type - 1};
    if (type == byPower)
        kind = {kind.category, "102163", [] { return new AllianceRankListCommand(); }};
    else if (type == byKills)
        kind = {kind.category, "108109", [] { return new AllianceKillRankListCommand(); }};
    else if (type == byZones)
        kind = {kind.category, "105857", [] { return new AllianceHoldtileRankCmd(); }};
    if (!initRanking(kind, {7, 205}))
        return false;
    // Both lambdas read m_data when the table calls them, so a new list shows after reloadData()
    // without building the table again.
    addTable(
        {625, 130}, [this] { return m_data.size(); },
        [this](int i) { return m_tableView->cell<AllianceRankListCell>(m_data[i], i, m_type); });
    // Registered before the request goes out, so that its reply can't be missed.
    observeOnStage(this, AllianceRankingCommand::received, &AllianceRankView::refreashData);
    getRankData();
    return true;
}

void AllianceRankView::refreashData(RefObject* /*object*/)
{
    updateInfo();
}

void AllianceRankView::updateInfo()
{
    // Turns the title and the number beside it into one centred line, for cases where there is no
    // own place to show.
    const auto centreTitle = [this](const std::string& text)
    {
        m_rankText->setString("");
        m_rankTitle->setString(text);
        m_rankTitle->setAnchorPoint({0.5f, 0.5f});
        m_rankTitle->setPositionX(0);
        m_rankTitle->setAlignment(HorizontalAlignment::center);
    };
    const RankListInfo& rankings = GlobalData::shared()->rankListInfo;
    // Membership is tested first, because the tile count and the rank of the player's own alliance
    // mean nothing without one.
    if (!player().isInAlliance())
        centreTitle(localText("108105"));
    else if (m_type == byZones)
        centreTitle(localText("105784", {std::to_string(AllianceInfo::own().selfTileNum)}));
    else
        m_rankText->setString(CC_ITOA(rankings.selfAllianceRank));
    // Must precede reloadData(), which reads the count and the rows from m_data.
    m_data = rankings.allianceRanks;
    m_tableView->reloadData();
}

// A row

AllianceRankListCell* AllianceRankListCell::create(AllianceRankInfo* info, int index, int type)
{
    return createWith<AllianceRankListCell>(&AllianceRankListCell::init, info, index, type);
}

bool AllianceRankListCell::init(AllianceRankInfo* info, int index, int type)
{
    initRow("AllianceRankCell");
    setData(info, index, type);
    return true;
}

bool AllianceRankListCell::onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node)
{
    // The base row is offered the name first; only a name it does not bind is tried against the
    // two labels here.
    return RankingRow::onAssignCCBMemberVariable(target, name, node) ||
           bindMembers(this, target, name, node).MEMBERS(m_text1, m_text2);
}

void AllianceRankListCell::setData(AllianceRankInfo* info, int index, int type)
{
    m_info = info;
    // A row that is used again still holds the flag of its former alliance.
    m_headNode->removeAllChildren();
    // The cast gives both branches of the conditional a common pointer type.
    Node* flag = info->icon.empty() ? static_cast<Node*>(CCLoadSprite::createSprite("Allance_flay.png"))
                                    : AllianceFlagPar::create(info->icon + ".png");
    flag->setScale(0.5f);
    m_headNode->addChild(flag);
    showPlace(index, info->uid == AllianceInfo::own().uid);

    m_text1->setString("(" + info->abbr + ")" + info->allianceName);
    m_text2->setString(localText("105403") + info->leader);
    if (type == byZones)
        m_text3->setString(info->holdTileNum == untold ? "" : CC_ITOA(info->holdTileNum));
    else
        m_text3->setString(CC_CMDITOAL(type == byKills ? info->armyKill : info->fightPower));
}

void AllianceRankListCell::tapped()
{
    m_wanted = m_info; // the row may show another alliance by the time of the reply
    // The search goes by name and can bring several alliances, so the reply is filtered in
    // showAllianceInfo().
    request(this, new GetAllianceListCommand(m_info->allianceName, 1, GetAllianceListCommand::search))
        .thenHere(&AllianceRankListCell::showAllianceInfo);
}

void AllianceRankListCell::showAllianceInfo(ValueDict* params)
{
    for (ValueDict* entry : params->records("list"))
    {
        const CCSafeObject<AllianceInfo> alliance = new AllianceInfo;
        // A new object starts with one reference and the smart pointer adds its own. Dropping the
        // first leaves the pointer as owner, so entries that don't match are freed at the end of
        // their turn.
        alliance->release();
        alliance->updateAllianceInfo(entry);
        // Only an exact match with the name at the time of the tap opens the panel; if no entry
        // matches, nothing opens.
        if (alliance->name != m_wanted->allianceName)
            continue;
        openPanel(CheckAllianceInfoView::create(alliance));
        return;
    }
}
