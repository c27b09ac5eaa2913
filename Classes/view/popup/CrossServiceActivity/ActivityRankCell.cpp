/*
 * Shows one row of a ranking of players or kingdoms, or a pair of buttons in its place. setData
 * stores the row and picks the look by its rank: showTop for the first three, with picture and
 * decoration, showPlain for the rest. Touches go to the row and not to the buttons: ccTouchBegan
 * checks the list's area, and ccTouchEnded works out from the finger's place what to open.
 */
#include "view/popup/CrossServiceActivity/ActivityRankCell.h"

#include "Ext/CCCommonUtils.h"
#include "Ext/CCLoadSprite.h"
#include "Ext/CC_ITOA.h"
#include "Ext/Everyday.h"
#include "Ext/GUI/CCBLoadFile.h"
#include "Ext/GUI/CCLabelQJ.h"
#include "Ext/GUI/TouchInside.h"
#include "Ext/GUI/ZVHeadImgNode.h"
#include "controller/LocalController.h"
#include "controller/ParticleController.h"
#include "engine/control/Button.h"
#include "engine/draw/Sprite.h"
#include "model/GlobalData.h"
#include "model/NameAndPortrait.h"
#include "view/popup/CrossServiceActivity/ServerWar.h"
#include "view/popup/alliance/WarPlaces.h"
#include "view/popup/lord/RoleInfoView.h"
#include "view/shapes/OnStage.h"
#include "view/shapes/Sheets.h"

namespace
{
constexpr int lastOfTop = 2;
constexpr Color3B sand(232, 209, 141);
constexpr Color3B green(204, 255, 162);
} // namespace

// The decoration

RankCellAni* RankCellAni::create(int rank)
{
    return createWith<RankCellAni>(&RankCellAni::init, rank);
}

// Shows the one of the three animations that belongs to the rank, 0 to 2; any other rank shows
// none.
bool RankCellAni::init(int rank)
{
    CCBLoadFile("RankCellAni", this, this);
    m_ani1->setVisible(rank == 0);
    m_ani2->setVisible(rank == 1);
    m_ani3->setVisible(rank == 2);
    if (Node* sparks = ParticleController::createParticle("ActivityRankCell"))
    {
        sparks->setPositionX(320);
        addChild(sparks);
    }
    return true;
}

bool RankCellAni::onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node)
{
    return bindMembers(this, target, name, node).MEMBERS(m_ani1, m_ani2, m_ani3);
}

void RankCellAni::onEnter()
{
    CCAniNode::onEnter();
    // Runs on each entry, so the loop starts anew when the node comes back on stage.
    playTimeline("Loop");
}

// The row

ActivityRankCell* ActivityRankCell::create(ValueDict* row, Node* touchArea, int listKind)
{
    return createWith<ActivityRankCell>(&ActivityRankCell::init, row, touchArea, listKind);
}

bool ActivityRankCell::init(ValueDict* row, Node* touchArea, int listKind)
{
    // Comes first, as it binds the buttons and nodes that the lines below and setData use.
    loadLayout(this, "ActivityRankCell");
    m_btn1->setTouchPriority(2); // behind the row, which looks where the finger was
    m_btn2->setTouchPriority(2);
    CCCommonUtils::setButtonTitle(m_btn1, localText("138052"));
    CCCommonUtils::setButtonTitle(m_btn2, localText("138003"));
    touchesOnStage(this, 1, Swallow::no);
    setData(row, touchArea, listKind);
    return true;
}

bool ActivityRankCell::onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node)
{
    return bindMembers(this, target, name, node)
        .MEMBERS(m_top3Node, m_numspr, m_icon, m_nameTxt2, m_sTxt, m_scoreTxt2, m_normalNode, m_numTxt,
                 m_scoreTxt1, m_nameTxt1, m_btn1, m_btn2, m_btnNode, m_aniNode, m_nodeBg1, m_nodeBg2,
                 m_clickNode);
}

// The button row, at -1, is as high as a top place: rank 2 gives 105, rank 3 gives 70. The row
// must not be null.
Size ActivityRankCell::sizeOf(const ValueDict* row)
{
    return {640, row->getInt(rankKey) <= lastOfTop ? 105.f : 70.f};
}

// Can fill the same cell again, so it first undoes what the last row left: picture, decoration and
// the green of the player's own row. Without a row or a rank only the stored values change and the
// views stay as they are.
void ActivityRankCell::setData(ValueDict* row, Node* touchArea, int listKind)
{
    m_rowData = row;
    m_touchArea = touchArea;
    m_listKind = listKind;
    if (!row || !row->has(rankKey))
        return;
    const int rank = row->getInt(rankKey);
    const bool isPlain = rank > lastOfTop;
    m_icon->removeAllChildren();
    m_aniNode->removeAllChildren();
    for (CCLabelQJ* label : {m_nameTxt1.getObject(), m_scoreTxt2.getObject(), m_scoreTxt1.getObject()})
        if (label)
            label->setColor(sand);
    m_clickNode->setContentSize({640, isPlain ? 50.f : 75.f});
    // Exactly one of the three groups shows: the buttons for -1, the top place for 0 to 2, the
    // plain row from 3 on.
    m_btnNode->setVisible(rank == buttonRow);
    m_normalNode->setVisible(isPlain);
    m_top3Node->setVisible(rank != buttonRow && !isPlain);
    if (isPlain)
        showPlain(rank);
    else if (rank != buttonRow)
        showTop(rank);
}

std::string ActivityRankCell::playerName() const
{
    return nameWithAlliance(m_rowData->getText("abbr"), m_rowData->getText("name"));
}

// A kingdom without a name goes by text 138027 followed by its server, such as "#12".
std::string ActivityRankCell::kingdomName() const
{
    const std::string name = m_rowData->getText("kingdom");
    return name.empty() ? localText("138027") + "#" + m_rowData->getText("serverId") : name;
}

void ActivityRankCell::showPlain(int rank)
{
    const std::string server = m_rowData->getText("serverId");
    // kingdomName already ends in the server's number when there is no name, so showPlain adds it
    // only to a named kingdom. Server 12 thus appears once either way.
    const bool isNamed = !m_rowData->getText("kingdom").empty();
    if (m_listKind != ofKingdoms)
        m_nameTxt1->setString(playerName() + " #" + server);
    else
        m_nameTxt1->setString(kingdomName() + (isNamed ? "#" + server : ""));
    m_scoreTxt1->setString(CC_CMDITOAD(m_rowData->getDouble("score")));
    // Rank 3 reads as 4.
    m_numTxt->setString(std::to_string(rank + 1));

    const bool isOwn = m_rowData->getText("uid") == player().uid;
    m_nodeBg1->setVisible(!isOwn);
    m_nodeBg2->setVisible(isOwn);
    if (!isOwn)
        return;
    m_nameTxt1->setColor(green);
    m_scoreTxt1->setColor(green);
}

void ActivityRankCell::showTop(int rank)
{
    const bool isKingdom = m_listKind == ofKingdoms;
    m_nameTxt2->setString(isKingdom ? kingdomName() : playerName());
    // A kingdom has no second line of text, so its name moves level with the score.
    m_nameTxt2->setPositionY(isKingdom ? m_scoreTxt2->getPositionY() : 82.1f);
    m_sTxt->setString(isKingdom ? "" : kingdomName());
    m_scoreTxt2->setString(CC_CMDITOAD(m_rowData->getDouble("score")));

    // The sheet is loaded before the frame is taken by name. Rank 0 takes Alliance_Ranking2.png
    // and rank 2 takes Alliance_Ranking4.png.
    loadSheets({7});
    m_numspr->setDisplayFrame(
        CCLoadSprite::loadResource(CCCommonUtils::format("Alliance_Ranking%d.png", rank + 2)));
    showPicture();
    if (Node* decoration = RankCellAni::create(rank))
    {
        decoration->setPositionY(16);
        m_aniNode->addChild(decoration);
    }
}

void ActivityRankCell::showPicture()
{
    constexpr int size = 61;
    const bool isKingdom = m_listKind == ofKingdoms;
    std::string picture = m_rowData->getText("pic");
    if (picture.empty() && isKingdom)
        picture = "UN";
    // Of its own, so that a late avatar does not come to the next player of this row.
    Node* holder = Node::create();
    m_icon->addChild(holder);
    holder->addChild(
        CCCommonUtils::setSpriteMaxSize(CCLoadSprite::createSprite(picture + ".png"), size, true));
    // The picture above is there at once; a player's own avatar, if the version tells of one, is
    // put into the same holder.
    const int version = m_rowData->getInt("pivVer");
    if (!isKingdom && CCCommonUtils::isUseCustomPic(version))
        ZVHeadImgNode::create()->initHeadImgUrl2(
            holder, CCCommonUtils::getCustomPicUrl(m_rowData->getText("uid"), version), 1, size, true);
}

// Without an area, or while its parent is hidden, the row takes no touch. The height of
// m_clickNode comes from setData.
bool ActivityRankCell::ccTouchBegan(Touch* touch, TouchEvent* /*event*/)
{
    const Node* holder = m_touchArea ? m_touchArea->getParent() : nullptr;
    return holder && holder->isVisible() && isTouchInside(m_touchArea, touch) &&
           isTouchInside(m_clickNode, touch);
}

// A finger that moved more than 30 was scrolling; exactly 30 is still a tap. On the button row the
// place decides between ranking and rewards. Elsewhere a player's row opens that player's info,
// and a kingdom's row does nothing.
void ActivityRankCell::ccTouchEnded(Touch* touch, TouchEvent* /*event*/)
{
    constexpr float tapDistance = 30;
    const bool isKingdom = m_listKind == ofKingdoms;
    if (movedDistance(touch) > tapDistance || !m_rowData)
        return;
    if (m_btnNode->isVisible())
    {
        if (isTouchInside(m_btn1, touch))
            ServerWar::openRanking(isKingdom);
        else if (isTouchInside(m_btn2, touch))
            ServerWar::openRewards(isKingdom);
    }
    else if (!isKingdom && isTouchInside(m_clickNode, touch))
        RoleInfoView::createInfoByUid(m_rowData->getText("uid"));
}
