/*
 * Lays out the report of an exploration as one scrolling list: the head, then what was gained,
 * then the traps lost. Setting up happens once in init, which stretches the panel, makes the list
 * and takes the head out of the layout; refreshView later fills the list from the mail. The parts
 * share m_listHeight, a cursor that starts at 0 and goes down into the negative, so they must be
 * added from top to bottom. When all is in place, the list is lifted by the same amount, so that
 * its lower edge comes to 0.
 */
#include "view/popup/mail/ExplorePopUpView.h"

#include "Ext/CCCommonUtils.h"
#include "Ext/CCLoadSprite.h"
#include "Ext/CC_ITOA.h"
#include "Ext/Everyday.h"
#include "Ext/GUI/CCLabelQJ.h"
#include "controller/LocalController.h"
#include "controller/RewardController.h"
#include "controller/WorldController.h"
#include "engine/control/Button.h"
#include "engine/control/ScrollView.h"
#include "engine/draw/Sprite.h"
#include "view/popup/mail/ReportParts.h"
#include "view/popup/mail/ReportSectionCells.h"
#include "view/shapes/ListView.h"

#include <cmath>

namespace
{
// The row stands on the section's background, so y counts upward from its lower edge.
Node* addRow(const DetectBgCell* section, int y)
{
    Node* row = Node::create();
    row->setPosition(Point(byScreen(60, 120), y));
    section->m_bg->addChild(row);
    return row;
}

/** The amounts of both sections end in one column. */
void addNameAndAmount(Node* row, int nameX, const std::string& name, int amount)
{
    const int font = byScreen(22, 44);
    addReportLabel(row, name, font, {0, 0.5f}, Point(nameX, 0), rewardNameColor);
    addReportLabel(row, CC_CMDITOA(amount), font, {1, 0.5f}, Point(byScreen(435, 1050), 0),
                   rewardAmountColor);
}
} // namespace

ExplorePopUpView* ExplorePopUpView::create(MailInfo* mail)
{
    return createWith<ExplorePopUpView>(&ExplorePopUpView::init, mail);
}

bool ExplorePopUpView::init(MailInfo* mail)
{
    if (!initReader(mail, "ExploreMailView"))
        return false;
    setTitleName(mail->title);
    setContentSize(m_buildBG->getContentSize());
    // The same gain in height goes to the container, the background and the lower node, which
    // keeps them in line with each other.
    const float extra = stretchBG(m_buildBG);
    growDownward(m_infoContainer, extra);
    m_bg->growBy(0, extra);
    m_downNode->moveBy(0, -extra);

    m_listNode = Node::create();
    m_scrollView = scrollIn(m_infoContainer, 3);
    m_scrollView->addChild(m_listNode);
    m_titleText->setString(localText("108675"));
    m_totalText->setString(localText("108675"));
    m_contentText->setString(localText("108655"));
    m_battlePicNode->addChild(CCLoadSprite::createSprite("Mail_yijitanxian.png"));
    // Only taken out of the layout here; refreshView hangs it into the list, so that it scrolls
    // with the sections.
    m_upNode->removeFromParent(false);
    // Comes last, since refreshView needs the list, the scroll view and the detached head.
    showOrFetchForNextTime();
    return true;
}

bool ExplorePopUpView::onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node)
{
    return MailReader::onAssignCCBMemberVariable(target, name, node) ||
           bindMembers(this, target, name, node)
               .MEMBERS(m_infoContainer, m_titleText, m_contentText, m_totalText, m_upNode, m_battlePicNode,
                        m_downNode, m_buildBG, m_bg)
               .hides("m_firstNode")
               .hides("m_secondNode");
}

void ExplorePopUpView::refreshView()
{
    // Room for the head: its origin goes to the lower edge of that room, and the sections follow
    // beneath.
    m_listHeight = -byScreen(428, 1027);
    m_upNode->setPosition(0, m_listHeight);
    m_listNode->addChild(m_upNode);
    // The mail holds the place as one index. The point has float coordinates, so they are rounded
    // and not cut: 11.9999 shows as 12.
    const Point tile = WorldController::getPointByIndex(m_mail->explorePoint);
    const std::string place = localText("108655") + " " + std::to_string(std::lround(tile.x)) + ", " +
                              std::to_string(std::lround(tile.y));
    m_contentText->setString(
        localText("105561", {CCCommonUtils::timeLeftToCountDown(m_mail->exploredTime), place}));
    addGet();
    addLost();
    m_listHeight -= 80;
    // Everything hangs below the list's origin. With m_listHeight at -700 the list moves up by 700
    // and fills 0 to 700, which is also the height given to the scroll view.
    m_listNode->setPositionY(-m_listHeight);
    showFromTop(m_scrollView, -m_listHeight);
}

DetectBgCell* ExplorePopUpView::addSection(const std::string& titleId, int rows, int rowHeight)
{
    DetectBgCell* section = DetectBgCell::create(localText(titleId));
    // Two rows fit the section as it is made; only those beyond add height. Five rows of 40 add (5
    // - 2) * 40 = 120.
    if (rows > 2)
        section->setBgHeight((rows - 2) * rowHeight + section->getBgCellHeight());
    // The height is read after the growth above, and 40 is the gap to the part before.
    m_listHeight -= 40 + section->getBgCellHeight();
    section->setPosition(0, m_listHeight);
    m_listNode->addChild(section);
    section->addPaperToBody();
    return section;
}

void ExplorePopUpView::addGet()
{
    const std::vector<ValueDict*> rewards = recordsOf(m_mail->exploreReward);
    const int rows = static_cast<int>(rewards.size());
    // Without rewards the section is left out, title and all.
    if (rows == 0)
        return;
    const DetectBgCell* section = addSection("105562", rows, byScreen(40, 90));
    for (int i = 0; i < rows; ++i)
    {
        const int type = rewards[i]->getInt("type");
        const int value = rewards[i]->getInt("value");
        // A single row gets a place of its own. Otherwise the rows climb from the bottom: with the
        // first number of each pair, three rewards stand at 40, 80 and 120, so the first in the
        // mail is the lowest.
        Node* row = addRow(section, rows == 1 ? byScreen(60, 140) : byScreen(40, 60) + byScreen(40, 90) * i);
        // The same value helps to choose picture and name and is also printed as the amount.
        Sprite* icon = CCLoadSprite::createSprite(RewardController::getInstance()->getPicByType(type, value));
        row->addChild(CCCommonUtils::setSpriteMaxSize(icon, byScreen(50, 80), isHD()));
        addNameAndAmount(row, byScreen(40, 80), RewardController::getInstance()->getNameByType(type, value),
                         value);
    }
}

void ExplorePopUpView::addLost()
{
    const ValueDict* traps = CCCommonUtils::castDict(m_mail->exploreTrap);
    const int rows = traps->count();
    if (rows == 0)
        return;
    const DetectBgCell* section = addSection("105544", rows, byScreen(50, 100));
    int i = 0;
    for (const ValueDict::Entry& trap : *traps)
    {
        // The counter moves on only where there are several rows, which then stand at 30, 80, 130
        // and so on with the first numbers.
        Node* row =
            addRow(section, rows == 1 ? byScreen(55, 130) : byScreen(30, 60) + byScreen(50, 100) * i++);
        // The key of an entry is the id that gives the name, its value the amount.
        addNameAndAmount(row, byScreen(20, 40), CCCommonUtils::getNameById(trap.key),
                         traps->getInt(trap.key));
    }
}
