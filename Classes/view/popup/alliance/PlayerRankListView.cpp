/*
 * Lists players ranked by one measure; the type given to create() decides the request, the titles
 * and the value in a row. The view does not take the answer directly: a notification calls
 * refreashData(), and updateInfo() then copies the players from the shared rankListInfo and
 * reloads the table. A row is filled by setData() and may serve one player after another, so each
 * call has to set all that depends on the player. A tap opens the own profile or the actions for
 * another player.
 */
#include "view/popup/alliance/PlayerRankListView.h"

#include "Ext/CCCommonUtils.h"
#include "Ext/CCLoadSprite.h"
#include "Ext/CC_ITOA.h"
#include "Ext/Everyday.h"
#include "Ext/GUI/CCLabelQJ.h"
#include "Ext/GUI/ZVHeadImgNode.h"
#include "Net/command/RankingCommands.h"
#include "controller/LocalController.h"
#include "controller/PopupViewController.h"
#include "engine/draw/NineSprite.h"
#include "engine/draw/Sprite.h"
#include "engine/text/SystemLabel.h"
#include "model/GlobalData.h"
#include "model/PlayerRankInfo.h"
#include "view/popup/lord/PlayerInfoBtnPopUpView.h"
#include "view/popup/lord/RoleInfoView.h"
#include "view/shapes/ListView.h"
#include "view/shapes/OnStage.h"

namespace
{
enum Type
{
    byPower = 1,
    byKills = 2,
    byCastle = 3,
    byLevel = 4,
    byDragon = 5
};

/** As the dragon looks at its level. */
std::string dragonPicture(const PlayerRankInfo& info)
{
    // The level picks the row, exp_12 for level 12, and the row's shape says which portrait
    // belongs to it.
    const int shape = rowOf("exp_" + std::to_string(info.level))->getInt("shape");
    const auto portraits = CCCommonUtils::splitString(
        CCCommonUtils::getPropById("dragon_" + std::to_string(info.itemId), "portrait"), "|");
    // Shapes count from 1, portraits from 0: of "a|b|c", shape 2 gives "b.png". Testing the bounds
    // keeps a shape of 0 or 4 from reading outside the list.
    return (shape >= 1 && shape <= std::ssize(portraits) ? portraits[shape - 1] : "") + ".png";
}

long valueOf(const PlayerRankInfo& info, int type)
{
    switch (type)
    {
    case byPower:
        return info.power;
    case byKills:
        return info.armyKill;
    case byDragon:
        return info.powerValue;
    // The rankings by castle and by level both show the level and so share this case.
    default:
        return info.level;
    }
}
} // namespace

PlayerRankListView* PlayerRankListView::create(int type)
{
    return createWith<PlayerRankListView>(&PlayerRankListView::init, type);
}

bool PlayerRankListView::init(int type)
{
    m_type = type;
    // Each kind carries a function that makes its command, so nothing is created until the ranking
    // is asked for.
    Kind kind;
    if (type == byPower)
        kind = {type, "102163", [] { return new PlayerRankListCommand(); }};
    else if (type == byKills)
        kind = {type, "108109", [] { return new PlayerKillRankListCommand(); }};
    else if (type == byCastle)
        kind = {type, "108634", [] { return new PlayerBuildingRankListCommand(); }};
    else if (type == byLevel)
        kind = {type, "108634", [] { return new PlayerLevelRankListCommand(); }};
    else if (type == byDragon)
        kind = {type, "140038", [] { return new PlayerDragonRankListCommand(); }, "108114"};
    if (!initRanking(kind, {7}))
        return false;
    // Both functions read m_data whenever the table calls them, so new ranks need only a new
    // m_data and a reload.
    addTable(
        {625, 120}, [this] { return m_data.size(); },
        [this](int i) { return m_tableView->cell<PlayerRankListCell>(m_data[i], i, m_type); });
    // Observing starts before the request goes out, so that the answer cannot be missed however
    // soon it comes.
    observeOnStage(this, PlayerRankingCommand::received, &PlayerRankListView::refreashData);
    getRankData();
    return true;
}

void PlayerRankListView::refreashData(RefObject* /*object*/)
{
    updateInfo();
}

void PlayerRankListView::updateInfo()
{
    const RankListInfo& rankings = GlobalData::shared()->rankListInfo;
    m_rankText->setString(CC_ITOA(rankings.selfPlayerRank));
    // A copy, so the row count cannot shift under the table when the shared list changes. The
    // reload has to follow, as the present rows still show the former players.
    m_data = rankings.playerRanks;
    m_tableView->reloadData();
}

// A row

PlayerRankListCell* PlayerRankListCell::create(PlayerRankInfo* info, int index, int type)
{
    return createWith<PlayerRankListCell>(&PlayerRankListCell::init, info, index, type);
}

bool PlayerRankListCell::init(PlayerRankInfo* info, int index, int type)
{
    initRow("PlayerRankCell");
    setData(info, index, type);
    return true;
}

bool PlayerRankListCell::onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node)
{
    // The base row tries the name first; only one that it does not take is looked up among the
    // members here.
    return RankingRow::onAssignCCBMemberVariable(target, name, node) ||
           bindMembers(this, target, name, node).MEMBERS(m_text1, m_text2, m_otherheadSpr, m_selfheadSpr);
}

bool PlayerRankListCell::isOwn() const
{
    return m_info->uid == player().uid;
}

void PlayerRankListCell::setData(PlayerRankInfo* info, int index, int type)
{
    // Comes first, because isOwn(), showPicture() and showNames() all read m_info.
    m_info = info;
    showPicture(type == byDragon);
    showPlace(index, isOwn());
    // Both backgrounds are set each time, as a reused row may pass from the player's own entry to
    // another one.
    m_selfheadSpr->setVisible(isOwn());
    m_otherheadSpr->setVisible(!isOwn());
    showNames(type == byDragon);
    m_text3->setString(CC_CMDITOAL(valueOf(*info, type)));
}

void PlayerRankListCell::showPicture(bool ofDragon)
{
    constexpr int size = 85;
    m_headNode->removeAllChildren();
    // Of its own, so that a late avatar does not come to the next player of this row.
    Node* holder = Node::create();
    m_headNode->addChild(holder);
    // The dragon ranking does not look at the player's pic. Otherwise an empty pic gives the
    // guide's icon, and "g008" gives "g008.png".
    Sprite* picture = CCLoadSprite::createSprite(ofDragon              ? dragonPicture(*m_info)
                                                 : m_info->pic.empty() ? "guidePlayerIcon.png"
                                                                       : m_info->pic + ".png");
    if (!ofDragon && m_info->pic.empty())
        picture->setScale(0.7f);
    holder->addChild(CCCommonUtils::setSpriteMaxSize(picture, size));
    // The picture above is already in place, so the row is not blank while a custom one is on its
    // way.
    if (CCCommonUtils::isUseCustomPic(m_info->picVer))
        ZVHeadImgNode::create()->initHeadImgUrl2(
            holder, CCCommonUtils::getCustomPicUrl(m_info->uid, m_info->picVer), 1, size, true);
}

void PlayerRankListCell::showNames(bool ofDragon)
{
    // Ann of the alliance Alpha, short ABC, appears as "(ABC)Ann" with Alpha in the second text.
    // In the dragon ranking she is just "Ann", and the second text has ABC.
    const std::string& alliance = ofDragon ? m_info->abbr : m_info->allianceName;
    // Without an alliance the text is emptied, not left alone, or a reused row would keep the
    // former player's alliance.
    m_text2->setString(alliance.empty() ? "" : localText("108596", {alliance}));
    const bool showsTag = !ofDragon && !alliance.empty();
    m_text1->setString((showsTag ? "(" + m_info->abbr + ")" : "") + m_info->name);
}

void PlayerRankListCell::tapped()
{
    PopupViewController* popups = PopupViewController::getInstance();
    if (isOwn())
    {
        popups->addPopupInView(RoleInfoView::create(&player(), 1, "", "", ""));
        return;
    }
    // When create() yields no popup, the tap has no effect.
    if (auto* actions = PlayerInfoBtnPopUpView::create(""))
    {
        actions->InitCommonBtns(m_info->name, m_info->uid, true);
        popups->addPopupView(actions);
    }
}
