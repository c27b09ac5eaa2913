/*
 * Builds the pieces that report readers put together: a framed section with a title bar, a reward
 * row, and a row of a name with its count. The section takes its nodes from a layout, so its
 * titles and heights can be touched only after loadLayout has run in init. A reader then sets the
 * height, which moves the title parts along. The two rows keep no data: setData clears the
 * children and builds them anew, so a row can be filled again with other values.
 */
#include "view/popup/mail/ReportSectionCells.h"

#include "Ext/CCCommonUtils.h"
#include "Ext/CCLoadSprite.h"
#include "Ext/CC_ITOA.h"
#include "Ext/Everyday.h"
#include "Ext/GUI/CCBLoadFile.h"
#include "Ext/GUI/CCLabelQJ.h"
#include "controller/RewardController.h"
#include "engine/draw/NineSprite.h"
#include "engine/draw/Sprite.h"
#include "view/popup/mail/ReportParts.h"
#include "view/shapes/ListView.h"

std::string countText(int count, bool isApproximate)
{
    // The brackets matter: "+" binds tighter than "?:", and without them an estimate would show
    // only the "~" and lose its number.
    return (isApproximate ? "~" : "") + CC_CMDITOA(count);
}

// A section

DetectBgCell* DetectBgCell::create(const std::string& title)
{
    return createWith<DetectBgCell>(&DetectBgCell::init, title);
}

bool DetectBgCell::init(const std::string& title)
{
    loadLayout(this, "DetectMailView");
    m_title->setString(title);
    for (const auto& label : {m_title, m_title1, m_title2})
    {
        label->setColor(reportTextColor);
        label->setFontSize(24);
    }
    return true;
}

bool DetectBgCell::onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node)
{
    return bindMembers(this, target, name, node)
        .MEMBERS(m_bg, m_kuangbg, m_titleBG, m_title, m_title1, m_title2, m_head);
}

void DetectBgCell::setTitle(const std::string& title, const std::string& caption, const std::string& count)
{
    m_title->setString(title);
    m_title1->setString(caption);
    m_title2->setString(count);
}

int DetectBgCell::getBgCellHeight() const
{
    return static_cast<int>(m_bg->getContentSize().height);
}

// Works from the present height, so it can be called again with a larger one. A body of 100 set to
// 160 grows by 60, and the title bar and its three labels rise by the same 60. Rows already in
// m_bg are not moved.
void DetectBgCell::setBgHeight(float height)
{
    const Size body = m_bg->getContentSize();
    if (height <= body.height)
        return;
    // The fraction is dropped for the frame and the titles, while the body gets the exact height.
    const int growth = static_cast<int>(height - body.height);
    m_bg->setContentSize({body.width, height});
    m_kuangbg->growBy(0, byScreen(growth, growth / 2.0f));
    m_titleBG->moveBy(0, growth);
    for (const auto& label : {m_title, m_title1, m_title2})
        label->moveBy(0, growth);
}

// Unlike setBgHeight, this leaves the title bar and its labels alone.
void DetectBgCell::growDown(int extra)
{
    growDownward(m_bg, extra);
    growDownward(m_kuangbg, extra);
}

// Measures the body at the moment of the call, so a later change of height does not resize the
// paper. With the first number of each pair, a body of 600 by 300 gets a paper of 560 by 254
// around (300, 132), which leaves 5 below it and 41 above for the title.
void DetectBgCell::addPaperToBody()
{
    const Size body = m_bg->getContentSize();
    addPaper(m_bg, Size(body.width - byScreen(40, 92), body.height - byScreen(46, 110)),
             {body.width / 2, (body.height - byScreen(36, 86)) / 2});
}

// With a body of 300 and a title bar of 40, the body becomes 50 high, moves up by 250, and 250 is
// returned for the caller to close the gap. The frame is hidden and nothing here shows it again.
int DetectBgCell::shrinkToTitle()
{
    const int before = getBgCellHeight();
    m_bg->setContentSize({m_bg->getContentSize().width, m_titleBG->getContentSize().height + 10});
    const int lost = before - getBgCellHeight();
    m_bg->moveBy(0, lost);
    m_kuangbg->setVisible(false);
    return lost;
}

// A reward

DetectRewardPreviewCell* DetectRewardPreviewCell::create(int type, int value, int count)
{
    return createWith<DetectRewardPreviewCell>(&DetectRewardPreviewCell::init, type, value, count);
}

bool DetectRewardPreviewCell::init(int type, int value, int count)
{
    setData(type, value, count);
    return true;
}

void DetectRewardPreviewCell::setData(int type, int value, int count)
{
    removeAllChildren();
    RewardController* rewards = RewardController::getInstance();
    // createGoodsIcon is given this cell as the parent, so only the other branch adds its sprite
    // itself.
    if (type == RewardController::goods)
        CCCommonUtils::createGoodsIcon(value, this, byScreen(Size(46, 46), Size(88, 88)));
    else
        addChild(CCCommonUtils::setSpriteMaxSize(
            CCLoadSprite::createSprite(rewards->getPicByType(type, value)), byScreen(46, 80), isHD()));
    const int font = byScreen(22, 44);
    addReportLabel(this, rewards->getNameByType(type, value), font, {0, 0.5f}, Point(byScreen(40, 80), 0));
    // Anchored at its right edge, so amounts of different lengths end in one line down the list.
    addReportLabel(this, CC_CMDITOA(type == RewardController::goods ? count : value), font, {1, 0.5f},
                   Point(byScreen(495, 1250), 0));
}

// A name and a count

OccupyLossPreviewCell* OccupyLossPreviewCell::create(const std::string& name, int count, bool isApproximate)
{
    return createWith<OccupyLossPreviewCell>(&OccupyLossPreviewCell::init, name, count, isApproximate);
}

bool OccupyLossPreviewCell::init(const std::string& name, int count, bool isApproximate)
{
    setData(name, count, isApproximate);
    return true;
}

void OccupyLossPreviewCell::setData(const std::string& name, int count, bool isApproximate)
{
    removeAllChildren();
    const int font = byScreen(22, 44);
    addReportLabel(this, name, font, {0, 0.5f}, Point(byScreen(20, 40), 0), rewardNameColor);
    addReportLabel(this, countText(count, isApproximate), font, {0, 0.5f}, Point(byScreen(435, 900), 0),
                   rewardAmountColor);
}
