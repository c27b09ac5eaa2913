/*
 * Shows the first item of the port's cargo in a popup and collects it. init reads the cargo text
 * and gives up before loading any layout if it holds no usable item. The OK button sends the
 * request and puts up a waiting sign; the popup closes when the cargoRewardEnd notice arrives, or
 * earlier by a tap beside it.
 */
#include "view/popup/city/TimeRwdShowView.h"

#include "Ext/CCCommonUtils.h"
#include "Ext/CCLoadSprite.h"
#include "Ext/Everyday.h"
#include "Ext/GUI/CCBLoadFile.h"
#include "Ext/GUI/CCLabelQJ.h"
#include "controller/AllianceManager.h"
#include "controller/LocalController.h"
#include "controller/PortActController.h"
#include "controller/SoundController.h"
#include "engine/base/BoxedValue.h"
#include "engine/control/Button.h"
#include "engine/director/Director.h"
#include "engine/draw/Sprite.h"
#include "model/ToolInfo.h"
#include "view/shapes/OnStage.h"
#include "view/shapes/Sheets.h"

TimeRwdShowView* TimeRwdShowView::create()
{
    return createWith<TimeRwdShowView>(&TimeRwdShowView::init);
}

bool TimeRwdShowView::init()
{
    PopupBaseView::init();
    // "kind,item,count|...", of which the first is shown.
    const std::vector<std::string> cargo =
        CCCommonUtils::splitString(PortActController::getInstance()->m_cargoInfo, "|");
    const std::vector<std::string> item =
        cargo.empty() ? cargo : CCCommonUtils::splitString(cargo.front(), ",");
    // The size is tested first, as the fields are then read by index. A text
    // "goods,200,3|goods,201,1" shows item 200 three times over; an empty cargo passes its empty
    // list on and fails here as well.
    if (item.size() < 3 || item[0] != "goods")
        return false;
    setIsHDPanel(true);
    useSheets(this, {11});
    loadLayout(this, "TimeRwdShowView", Director::shared()->getWinSize());
    showItem(item[1], wholeOf(item[2]));
    m_btnTitle->setString(localText("105036"));
    // The width is fitted after the text is set, because it depends on that text.
    fitLabelWidth(m_btnTitle, byScreen(220, 440));
    observeOnStage(this, PortActController::cargoRewardEnd, &TimeRwdShowView::afterGetRwd);
    closeBeside(this, m_touchNode);
    return true;
}

bool TimeRwdShowView::onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node)
{
    return bindMembers(this, target, name, node)
        .MEMBERS(m_touchNode, m_bgNode, m_picNode, m_nameLabel, m_desLabel, m_btnTitle, m_btnOk);
}

ControlHandler TimeRwdShowView::onResolveCCBCCControlSelector(RefObject* target, const char* name)
{
    return bindHandlers<ControlHandler>(this, target, name)
        .does("onClickOkBtn", &TimeRwdShowView::onClickOkBtn);
}

// The popup can leave the scene before the reply, for example by a tap beside it, so the sign is
// taken off here too.
void TimeRwdShowView::onExit()
{
    m_waitInterface.remove();
    PopupBaseView::onExit();
}

void TimeRwdShowView::showItem(const std::string& id, int count)
{
    std::string name = CCCommonUtils::getNameById(id);
    // A single item shows just its name; three of them add "   X3".
    if (count > 1)
        name += "   X" + std::to_string(count);
    const ToolInfo& item = toolOf(wholeOf(id));
    m_nameLabel->setString(name);
    m_desLabel->setString(localText(item.des));
    Sprite* frame = CCLoadSprite::createSprite(CCCommonUtils::getToolBgByColor(item.color));
    m_bgNode->addChild(CCCommonUtils::setSpriteMaxSize(frame, 107));
    Sprite* icon = CCLoadSprite::createSprite(CCCommonUtils::getIcon(id));
    m_picNode->addChild(CCCommonUtils::setSpriteMaxSize(icon, 100));
}

// The popup stays open after the click and leaves the closing to afterGetRwd. The sound plays at
// once, without waiting for the reply.
void TimeRwdShowView::onClickOkBtn(RefObject* /*sender*/, unsigned /*event*/)
{
    m_waitInterface.showOn(m_btnOk);
    AllianceManager::getInstance()->showRecAlliance();
    PortActController::getInstance()->startTimeRwd();
    SoundController::sharedSound()->playEffects("city_complete");
}

void TimeRwdShowView::afterGetRwd(RefObject* /*params*/)
{
    m_waitInterface.remove();
    closeSelf();
}
