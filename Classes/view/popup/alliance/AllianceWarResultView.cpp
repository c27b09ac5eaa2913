/*
 * Fetches the alliance's battles from the server page by page and draws them as rows of a
 * scrolling list. init builds the layout and the table and asks for the first page; callMore sends
 * the request, and getServerData appends the answer to m_bulletins, whose size is both the row
 * count and the start of the next page. The table's callback hands one entry to an
 * AllianceWarResultCell, where setData works out who won and passes that on to showOutcome and
 * showKind.
 */
#include "view/popup/alliance/AllianceWarResultView.h"

#include "Ext/CCCommonUtils.h"
#include "Ext/CCLoadSprite.h"
#include "Ext/Everyday.h"
#include "Ext/GUI/CCBLoadFile.h"
#include "Ext/GUI/CCLabelQJ.h"
#include "Net/command/AllianceWarCommands.h"
#include "controller/LocalController.h"
#include "engine/base/BoxedValue.h"
#include "engine/director/Director.h"
#include "engine/draw/Sprite.h"
#include "model/AllianceFightInfo.h"
#include "model/NameAndPortrait.h"
#include "model/ServerTime.h"
#include "view/shapes/ListView.h"
#include "view/shapes/Request.h"
#include "view/shapes/Sheets.h"
#include "view/shapes/TimeAgo.h"

namespace
{
constexpr int pageSize = 20;
constexpr int nameLength = 16;

// Kinds of battles
constexpr int forBuilding = 4;
constexpr int againstBoss = 6;
constexpr int byMonster = 8;
} // namespace

AllianceWarResultView* AllianceWarResultView::create()
{
    return createWith<AllianceWarResultView>(&AllianceWarResultView::init);
}

bool AllianceWarResultView::init()
{
    PopupBaseView::init();
    setIsHDPanel(true);
    loadSheets({7, 101, 204});
    // Sheet 206 is in this list although init does not load it: showKind loads it when a row needs
    // the boss picture.
    releaseSheetsWith(this, {204, 206, 101}, {CCLoadSpriteType::monster});
    CCBLoadFile("AllianceWarResultView", this, this);
    setTitleName(localText("115203"));
    // Needs the nodes that the layout has just bound, and has to size m_infoList before
    // ListView::in is given it.
    fitToWindow();
    m_typeTxt->setString(localText("115232"));
    m_attTxt->setString(localText("115233"));
    m_desTxt->setString(localText("115234"));
    m_timeTxt->setString(localText("115235"));
    m_tip->setString("");

    m_tableView = ListView::in(
        m_infoList, byScreen(Size(604, 92), Size(1460, 217)), [this] { return m_bulletins.size(); },
        [this](int i) { return m_tableView->cell<AllianceWarResultCell>(m_bulletins[i]); });
    m_tableView->setTouchPriority(1);
    // With 10 battles or fewer a pull asks for nothing, and the list stops asking at 500: with 480
    // one more page is requested, with 500 none.
    m_tableView->onPullPastEnd(30,
                               [this]
                               {
                                   if (m_bulletins.size() > 10 && m_bulletins.size() < 500)
                                       callMore();
                               });
    callMore();
    return true;
}

void AllianceWarResultView::fitToWindow()
{
    const Size window = Director::shared()->getWinSize();
    setContentSize(window);
    const float top = window.height - getTopBarHei();
    m_topBarNode->setPositionY(top);
    // With a window 960 high, a title bar of 80 and a top bar node of 40, top is 880 and the list
    // gets 880 - 40 - 6 = 834, both as its height and as its y.
    const float height = top - m_topBarNode->getContentSize().height - 6;
    m_infoList->setContentSize({m_infoList->getContentSize().width, height});
    m_infoList->setPositionY(height);
}

bool AllianceWarResultView::onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node)
{
    return bindMembers(this, target, name, node)
        .MEMBERS(m_infoList, m_viewBg, m_typeTxt, m_attTxt, m_desTxt, m_timeTxt, m_tip, m_topBarNode);
}

/** The next page, unless one is on its way: it would come twice. */
void AllianceWarResultView::callMore()
{
    if (m_isLoading)
        return;
    // The page starts after the rows already held: the first call asks from 0 to 20, and with 40
    // rows the next asks from 40 to 60.
    const int count = static_cast<int>(m_bulletins.size());
    request(this, new AllianceFightBulletinCommand(count, count + pageSize))
        .spinIn(m_infoList)
        .sets(m_isLoading)
        .then(&AllianceWarResultView::getServerData);
}

void AllianceWarResultView::getServerData(ValueDict* params)
{
    // An answer without a result array adds nothing, and an entry that is not text is skipped.
    // emplace_back returns the element just stored, so parseInfo fills the object that the list
    // keeps.
    if (const ValueArray* battles = params->getArray("result"))
        for (RefObject* battle : *battles)
            if (const auto* text = dynamic_cast<BoxedText*>(battle))
                m_bulletins.emplace_back(AllianceFightInfo::create())->parseInfo(text->getValue());
    m_tableView->reloadInPlace();
    // The notice waits for an answer: init blanks it, so an empty list says nothing while its
    // first page is on the way.
    m_tip->setString(m_bulletins.empty() ? localText("115230") : "");
}

// A battle

AllianceWarResultCell* AllianceWarResultCell::create(AllianceFightInfo* info)
{
    return createWith<AllianceWarResultCell>(&AllianceWarResultCell::init, info);
}

bool AllianceWarResultCell::init(AllianceFightInfo* info)
{
    // The layout comes first because setData writes to the labels and nodes it binds.
    loadLayout(this, "AllianceWarResultCell");
    setData(info);
    return true;
}

bool AllianceWarResultCell::onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node)
{
    return bindMembers(this, target, name, node)
        .MEMBERS(m_resultTxt1, m_resultTxt2, m_attTxt, m_defTxt, m_timeTxt, m_iconNode, m_lostNode,
                 m_winNode);
}

void AllianceWarResultCell::setData(AllianceFightInfo* info)
{
    constexpr Color3B textColor = {211, 200, 170};
    const int defenderWon = 1;
    // getWin() is 0 when the attacker won and 1 when the defender did; isWon turns that into the
    // own alliance's view, so 0 is a win in an attack and a loss in a defence. Any other value
    // counts as lost, whichever side the alliance was on.
    const bool isWon = info->getSelfIsAtt() ? info->getWin() == 0 : info->getWin() == defenderWon;
    // The battle's type decides which side is named by a monster id instead of a player's name:
    // the attacker for byMonster, the defender for againstBoss, so at most one of the two.
    const std::string attacker = info->getType() == byMonster
                                     ? CCCommonUtils::getNameById(info->getMonsterId())
                                     : nameWithAlliance(info->getAttAsn(), info->getAttackName());
    const std::string defender = info->getType() == againstBoss
                                     ? CCCommonUtils::getNameById(info->getMonsterId())
                                     : nameWithAlliance(info->getDefAsn(), info->getDefName());
    m_attTxt->setString(cutName(attacker, nameLength, 1));
    m_defTxt->setString(cutName(defender, nameLength, 1));
    // The time is held in milliseconds and is cut to whole seconds first: 90500 becomes 90.
    m_timeTxt->setString(timeAgo(secondsSince(info->getTime() / 1000)));
    for (CCLabelQJ* label : {m_attTxt.getObject(), m_defTxt.getObject(), m_timeTxt.getObject()})
        if (label)
            label->setColor(textColor);
    showOutcome(*info, isWon);
    showKind(*info, isWon);
}

void AllianceWarResultCell::showOutcome(const AllianceFightInfo& info, bool isWon)
{
    constexpr Color3B gold = {209, 180, 114};
    constexpr Color3B red = {216, 26, 26};
    // Turns the own result back into the attacker's: an attack that was won and a defence that was
    // lost both give true.
    const bool attackerWon = info.getSelfIsAtt() == isWon;
    m_resultTxt1->setString(localText(attackerWon ? "115236" : "115237"));
    m_resultTxt2->setString(localText(attackerWon ? "115237" : "115236"));
    // In a defence they tell the sides apart, not the winner.
    const bool isAttackerGold = attackerWon || !info.getSelfIsAtt();
    // A lost attack shows the attacker red and the defender gold. A defence shows the attacker
    // gold and the defender red, even if the defence held.
    m_resultTxt1->setColor(isAttackerGold ? gold : red);
    m_resultTxt2->setColor(isAttackerGold ? red : gold);
    m_winNode->setVisible(isWon);
    m_lostNode->setVisible(!isWon);
}

void AllianceWarResultCell::showKind(const AllianceFightInfo& info, bool isWon)
{
    // A cell that is given another battle still holds the last picture, which would otherwise stay
    // beside the new one.
    m_iconNode->removeAllChildren();
    Sprite* picture = nullptr;
    switch (info.getType())
    {
    case byMonster:
        picture = CCLoadSprite::createSprite("tile_pop_icon21.png");
        break;
    case againstBoss:
        loadSheets({206});
        picture = CCLoadSprite::createSprite("scws.png", true, CCLoadSpriteType::monster);
        break;
    case forBuilding:
        picture = CCLoadSprite::createSprite("tile_pop_icon7.png");
        picture->setPositionY(4);
        break;
    default:
        // Here the picture depends on the outcome; the kinds above keep the same one whether won
        // or lost.
        picture = CCLoadSprite::createSprite(isWon ? "quest_Attack_icon2.png" : "com07_shibai.png");
    }
    m_iconNode->addChild(CCCommonUtils::setSpriteMaxSize(picture, 75, true));
}
