/*
 * Shows one kind of equipment as a row whose height depends on its property texts. layOut does the
 * arithmetic both for heightOf, which measures labels made for the purpose, and for setData, which
 * moves the row's own labels, so that the height reserved for a row fits what it shows. In a row
 * that is being forged, setData draws the progress once, and update then follows the forging queue
 * while the row is on stage. Both buttons open the same panel.
 */
#include "view/popup/equipment/EquipmentListCell.h"

#include "Ext/CCCommonUtils.h"
#include "Ext/CCLoadSprite.h"
#include "Ext/CC_ITOA.h"
#include "Ext/Everyday.h"
#include "Ext/GUI/CCBLoadFile.h"
#include "Ext/GUI/CCClipNode.h"
#include "Ext/GUI/CCLabelQJ.h"
#include "controller/EquipmentController.h"
#include "controller/LocalController.h"
#include "controller/QueueController.h"
#include "engine/control/Button.h"
#include "engine/draw/NineSprite.h"
#include "engine/draw/Sprite.h"
#include "model/QueueInfo.h"
#include "view/popup/equipment/EquipmentCreateView.h"
#include "view/popup/queues/JobTime.h"
#include "view/shapes/ClippedBar.h"
#include "view/shapes/Sheets.h"

#include <algorithm>

static constexpr int propertyCount = 4;
static constexpr float textSize = 22;
static constexpr float textWidth = 450;

// The height

/** From a property line to the next. The bitmap fonts leave room above and below. */
static float stepAfter(float lineHeight)
{
    const std::string language = LocalController::shared()->getLanguageFileName();
    if (!CCLabelQJ::canBeSupportedWithBmpFont(language) || language == "de" || language == "es" ||
        language == "id")
        return lineHeight;
    // This text serves as the measure of a single line; anything taller counts as wrapped and
    // loses 15 instead of 5. If a single line is 30 high, a property of 30 moves the next one by
    // 25, and one of 60 by 45.
    const CCLabelQJ* oneLine = CCLabelQJ::create(localText("101205"), textSize);
    const float height = oneLine ? oneLine->getContentSize().height : 0;
    const bool isWrapped = height > 0 && lineHeight > height;
    return lineHeight - (isWrapped ? 15 : 5);
}

template <class Place>
float EquipmentListCell::layOut(const EquipmentInfo& info, bool inForging, const Place& place)
{
    // Here y runs downward from the top and is negative. A row that lacks materials starts 33
    // lower, as it also shows a note.
    float y = !inForging && !info.canMake ? -93 : -60;
    // An empty property is not placed and takes no room, so those after it move up.
    for (int property = 1; property <= propertyCount; ++property)
        if (const std::string line = info.propertyLine(property); !line.empty())
            y -= stepAfter(place(property, line, y));
    // Two lines with steps of 25 take y from -60 to -110. That gives a height of 125, or 180 in
    // forging, when m_proNode is shown as well.
    return (inForging ? 70 : 15) - y;
}

float EquipmentListCell::heightOf(int itemId, bool inForging)
{
    return layOut(EquipmentController::getInstance()->getKind(itemId), inForging,
                  [](int /*property*/, const std::string& line, float /*y*/)
                  {
                      CCLabelQJ* label = CCLabelQJ::create(line, textSize);
                      if (!label)
                          return 0.f;
                      // A height of 0 leaves the number of lines open. The text has to wrap here
                      // as it does in the row's own labels, or the height given to the list would
                      // not fit the row.
                      label->setDimensions({280, 0});
                      label->setMaxScaleXByWidth(textWidth);
                      return label->getContentSize().height;
                  });
}

// The row

EquipmentListCell* EquipmentListCell::create(int itemId, bool inForging)
{
    return createWith<EquipmentListCell>(&EquipmentListCell::init, itemId, inForging);
}

bool EquipmentListCell::init(int itemId, bool inForging)
{
    loadSheets({306});
    // Binds the members that setData writes to, so it has to come before it.
    loadLayout(this, "EquipmentListCell", {width, 280});
    setData(itemId, inForging);
    return true;
}

bool EquipmentListCell::onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node)
{
    return bindMembers(this, target, name, node)
        .asFamily("m_infoLabel", m_infoLabels)
        .MEMBERS(m_nameLabel, m_levelLabel, m_timeText, m_noEnoughMaterialLb, m_picNode, m_mainNode,
                 m_mainNode2, m_proNode, m_topSpr, m_bottomSpr, m_bgSpr, m_bgSpr2, m_progressBG,
                 m_progrossBar, m_forgeBtn, m_viewBtn);
}

ControlHandler EquipmentListCell::onResolveCCBCCControlSelector(RefObject* target, const char* name)
{
    return bindHandlers<ControlHandler>(this, target, name)
        .does("onForgeBtnClick", &EquipmentListCell::onForgeBtnClick)
        .does("onViewBtnClick", &EquipmentListCell::onViewBtnClick);
}

void EquipmentListCell::onEnter()
{
    TableViewCell::onEnter();
    // update may have stopped itself, but m_inForging stays set, so entering the stage again
    // resumes it.
    if (m_inForging)
        scheduleUpdate();
}

void EquipmentListCell::onExit()
{
    unscheduleAllSelectors();
    TableViewCell::onExit();
}

void EquipmentListCell::setData(int itemId, bool inForging)
{
    m_itemId = itemId;
    m_inForging = inForging;
    const EquipmentInfo& info = EquipmentController::getInstance()->getKind(itemId);
    // A row in forging gets the view button even if the materials would do for another piece.
    showButton(!inForging && info.canMake);

    const bool lacksMaterials = !inForging && !info.canMake;
    m_noEnoughMaterialLb->setVisible(lacksMaterials);
    if (lacksMaterials)
    {
        m_noEnoughMaterialLb->setString(localText("119077"));
        m_noEnoughMaterialLb->setMaxScaleXByWidth(textWidth);
        m_noEnoughMaterialLb->setColor({120, 24, 1});
    }
    m_nameLabel->setString(localText(info.name));
    m_levelLabel->setString("Lv: " + std::to_string(info.level));
    // Depends on the shown width of the name, so the name has to be set first.
    m_levelLabel->setPositionX(m_nameLabel->getPositionX() + m_nameLabel->getShownSize().width + 20);
    m_picNode->removeAllChildren();
    Sprite* icon = CCLoadSprite::createSprite(CCCommonUtils::getIcon(std::to_string(itemId)), true,
                                              CCLoadSpriteType::equipment);
    m_picNode->addChild(CCCommonUtils::setSpriteMaxSize(icon, 100, true));

    // layOut passes over empty properties, so without this a row that is used again would keep old
    // texts in their labels.
    for (auto& label : m_infoLabels)
        label->setString("");
    const float height = layOut(info, inForging,
                                [this](int property, const std::string& line, float y)
                                {
                                    // Properties count from 1, the labels from 0.
                                    const Bound<CCLabelQJ>& label = m_infoLabels[property - 1];
                                    label->setString(line);
                                    label->setMaxScaleXByWidth(textWidth);
                                    label->setPositionY(y);
                                    return label->getContentSize().height;
                                });
    // The lines are placed at negative y, and lifting their node by the height brings them into
    // the row: at a height of 125 the first line, at -60, lies 65 above the bottom.
    m_mainNode->setPositionY(height);
    m_picNode->setPositionY(-height / 2);

    m_proNode->setVisible(inForging);
    if (inForging)
        showProgress();
}

void EquipmentListCell::showButton(bool canForge)
{
    m_forgeBtn->setVisible(canForge);
    m_viewBtn->setVisible(!canForge);
    if (canForge)
        CCCommonUtils::setButtonTitle(m_forgeBtn, localText("119006"));
    else
        CCCommonUtils::setButtonTitle(m_viewBtn, localText("119011"));
}

// The progress

void EquipmentListCell::showProgress()
{
    // The clip is made once and kept when the row gets new data.
    if (!m_progressClip)
        m_progressClip = clipBar(m_progrossBar);
    // Draws the present state at once instead of waiting for the scheduler; the argument is not
    // used.
    update(1);
}

void EquipmentListCell::update(float /*seconds*/)
{
    const int qid = QueueController::getInstance()->getMinTimeQidByType(QueueInfo::forging);
    QueueInfo* job = qid == QueueController::noQueue ? nullptr : QueueController::getQueue(qid);
    // The last digit of the ids does not count: a job for 1001013 belongs to the row of 1001015,
    // as both give 100101. With no job, or one for another kind, the progress goes and the updates
    // end.
    if (!job || QueueController::getItemId(job->key) / 10 != m_itemId / 10)
    {
        m_proNode->setVisible(false);
        unscheduleAllSelectors();
        return;
    }
    constexpr float barWidth = 262;
    const JobTime time = JobTime::of(*job);
    m_timeText->setString(CC_SECTOA(time.left));
    // Only the width follows the progress: half done shows 131 of the 262.
    if (m_progressClip)
        m_progressClip->setContentSize({barWidth * time.done(), m_progressClip->getContentSize().height});
    // The job may still be in the queue when its time is up, so the updates go on until it has
    // left.
    if (time.left == 0)
        m_proNode->setVisible(false);
}

// The buttons

void EquipmentListCell::open()
{
    openPanel(EquipmentCreateView::create(m_itemId));
}

void EquipmentListCell::onForgeBtnClick(RefObject* /*sender*/, unsigned /*event*/)
{
    open();
    // Told once the panel has been opened. EquipmentListView::getGuideNode answers to the same key
    // with this row's forge button.
    tellGuide("FR2_1");
}

void EquipmentListCell::onViewBtnClick(RefObject* /*sender*/, unsigned /*event*/)
{
    open();
}
