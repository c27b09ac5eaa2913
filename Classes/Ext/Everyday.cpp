/*
 * Short free functions for what screens ask most, passed on to the shared controllers. They keep
 * no state of their own, so an answer is as current as what those controllers hold. Some build on
 * others: `screenZoom` on `byScreen`, `hasGold` on `player`, the numbered `tellGuide` on the plain
 * one.
 */
#include "Ext/Everyday.h"

#include "Ext/CCCommonUtils.h"
#include "Ext/CCSafeNotificationCenter.h"
#include "controller/GuideController.h"
#include "controller/LocalController.h"
#include "controller/PopupViewController.h"
#include "controller/ToolController.h"
#include "engine/base/ValueDict.h"
#include "model/GlobalData.h"
#include "view/popup/dialogs/YesNoDialog.h"
#include "view/popup/hud/UIComponent.h"

bool isHD()
{
    return CCCommonUtils::isIosAndroidPad();
}

// The int 1 and the float 2.4 share one conditional expression in `byScreen`, so the result is a
// float either way.
float screenZoom()
{
    return byScreen(1, 2.4f);
}

PlayerInfo& player()
{
    return GlobalData::shared()->playerInfo;
}

int worldTime()
{
    return GlobalData::shared()->getWorldTime();
}

int serverTime()
{
    return GlobalData::shared()->getTimeStamp();
}

void takeGold(const ValueDict* params, std::string_view key)
{
    // Without the key the shown gold stays as it is. `params` must not be null.
    if (params->has(key))
        UIComponent::getInstance()->updateGold(params->getInt(key));
}

bool hasGold(int price)
{
    // A price of zero or less passes whatever the player owns. At a price of 100, 100 gold is
    // enough; 99 opens the pay tips.
    if (price <= 0 || player().gold >= price)
        return true;
    YesNoDialog::gotoPayTips();
    return false;
}

void openPopup(PopupBaseView* popup)
{
    PopupViewController::getInstance()->addPopupView(popup);
}

void openPanel(PopupBaseView* panel)
{
    PopupViewController::getInstance()->addPopupInView(panel);
}

void hint(const std::string& textId, const std::vector<std::string>& arguments)
{
    CCCommonUtils::flyHint("", "", localText(textId, arguments));
}

void tellGuide(const std::string& action)
{
    post(GuideController::guideIndexChange, action);
}

void tellGuide(const std::string& stem, int number, const std::string& tail)
{
    tellGuide(stem + std::to_string(number) + tail);
}

ToolInfo& toolOf(int itemId)
{
    return ToolController::getInstance()->getToolInfoById(itemId);
}

// Looks up without adding a record. The pointer leads into `m_toolInfos` itself, so a change
// through it changes the stored tool.
ToolInfo* findTool(int itemId)
{
    auto& tools = ToolController::getInstance()->m_toolInfos;
    const auto tool = tools.find(itemId);
    return tool == tools.end() ? nullptr : &tool->second;
}
