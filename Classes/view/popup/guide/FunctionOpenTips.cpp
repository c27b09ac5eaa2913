/*
 * Announces a feature by looking its key up in a small table and showing the name and icon found
 * there. init() loads the layout first, then hands one dictionary to setData(), which fills it,
 * and to refreshUI(), which draws from it. The button and a touch that ends outside m_touchNode
 * both go through closeSelf(), which may set a guide step about gifts before the popup goes.
 */
#include "view/popup/guide/FunctionOpenTips.h"

#include "Ext/CCCommonUtils.h"
#include "Ext/CCLoadSprite.h"
#include "Ext/Everyday.h"
#include "Ext/GUI/CCBLoadFile.h"
#include "Ext/GUI/CCLabelQJ.h"
#include "Ext/GUI/TouchInside.h"
#include "controller/FunBuildController.h"
#include "controller/GuideController.h"
#include "controller/LocalController.h"
#include "engine/base/ValueDict.h"
#include "engine/control/Button.h"
#include "engine/director/Director.h"
#include "engine/draw/Sprite.h"
#include "engine/draw/SpriteFrameCache.h"
#include "model/ItemId.h"
#include "model/ToolInfo.h"
#include "view/shapes/OnStage.h"
#include "view/shapes/Particles.h"
#include "view/shapes/Sheets.h"

namespace
{
// One row for each feature: its key, the frame of its icon and the id of its name. The id is
// translated only in refreshUI(), so the table can be a constant.
constexpr struct
{
    const char* function;
    const char* icon;
    const char* nameText;
} functions[] = {{"stamina_speedup", "function_open01.png", "7100206"},
                 {"daily_task", "function_open02.png", "7100207"},
                 {"kill_titan", "function_open03.png", "7100208"},
                 {"sea_monster", "function_open04.png", "7100209"}};

// The same number as the zone that GuideShowBtn orders to be opened. The two constants are
// separate and have to change together.
constexpr int zoneWithGifts = 9985;
constexpr int gifts[] = {ItemId::dragonGift, ItemId::secondDragonGift};
constexpr const char* giftStep = "3160100";

bool hasGifts()
{
    // Both conditions must hold: this zone was the last to be opened, and at least one of the
    // gifts is in stock. Counts of 0 and 2 are enough, 0 and 0 are not.
    if (FunBuildController::getInstance()->m_lastOpenTile != zoneWithGifts)
        return false;
    for (const int item : gifts)
    {
        if (toolOf(item).getCNT() > 0)
            return true;
    }
    return false;
}
} // namespace

FunctionOpenTips* FunctionOpenTips::create(const std::string& functionName)
{
    return createWith<FunctionOpenTips>(&FunctionOpenTips::init, functionName);
}

bool FunctionOpenTips::init(const std::string& functionName)
{
    PopupBaseView::init();
    // Needed by setData() further down, which compares it with the keys of the table.
    m_functionName = functionName;
    useSheets(this, {1008});
    setIsHDPanel(true);
    setContentSize(Director::shared()->getWinSize());
    CCBLoadFile("FunctionOpen", this, this);
    CCCommonUtils::setButtonTitle(m_btn, localText("110031"));
    ValueDict* data = ValueDict::create();
    setData(data);
    refreshUI(data);
    touchesOnStage(this, 1, Swallow::no);
    return true;
}

void FunctionOpenTips::setData(ValueDict* data)
{
    // Set beforehand for a key that no row has. For "kill_titan" the loop replaces them with
    // "7100208" and "function_open03.png".
    data->set("funName", "");
    data->set("icon", "");
    for (const auto& [function, icon, nameText] : functions)
    {
        if (m_functionName != function)
            continue;
        data->set("funName", nameText);
        data->set("icon", icon);
    }
}

void FunctionOpenTips::refreshUI(ValueDict* data)
{
    m_tip->setString(localText(data->getText("funName")));
    const std::string icon = data->getText("icon");
    // Without an icon name or a frame the sprite keeps the picture that the layout gave it.
    if (SpriteFrame* frame = icon.empty() ? nullptr : CCLoadSprite::getSF(icon))
        m_functionIcon->initWithSpriteFrame(frame);

    Node* glow = Node::create();
    addParticles(glow, "MallBagLoop_", 3);
    Node* parent = m_functionIcon->getParent();
    if (!parent)
        return;
    // The glow becomes a sibling of the icon, so the icon's position can be copied as it is. One z
    // lower puts it behind: an icon at 5 gets its glow at 4.
    glow->setPosition(m_functionIcon->getPosition());
    parent->addChild(glow, m_functionIcon->getZOrder() - 1);
}

Node* FunctionOpenTips::getGuideNode(const std::string& /*name*/)
{
    return m_btn;
}

// Has the signature of a button handler and hides the base's method, hence the qualified call at
// the end. The guide step is set before the popup closes.
void FunctionOpenTips::closeSelf(RefObject* /*sender*/, unsigned /*event*/)
{
    if (hasGifts())
        GuideController::share()->setGuide(giftStep);
    PopupBaseView::closeSelf();
}

bool FunctionOpenTips::ccTouchBegan(Touch* /*touch*/, TouchEvent* /*event*/)
{
    // Claims the touch; by the rules of cocos2d-x ccTouchEnded() comes only for a claimed one.
    return true;
}

void FunctionOpenTips::ccTouchEnded(Touch* touch, TouchEvent* /*event*/)
{
    // The place where the finger lifts decides, not where it came down.
    if (!isTouchInside(m_touchNode, touch))
        closeSelf(nullptr, 0);
}

bool FunctionOpenTips::onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node)
{
    return bindMembers(this, target, name, node).MEMBERS(m_tip, m_touchNode, m_functionIcon, m_btn);
}

ControlHandler FunctionOpenTips::onResolveCCBCCControlSelector(RefObject* target, const char* name)
{
    return bindHandlers<ControlHandler>(this, target, name).does("closeSelf", &FunctionOpenTips::closeSelf);
}
