/*
 * Lets the player pick one choice from each of two groups and sends both picks to the list. While
 * the layout loads, its numbered nodes are gathered into two maps; init then marks the first
 * picks, and each tap moves a tick and changes the key kept for its group. Nothing leaves the
 * window before the OK button posts both keys; the cancel button just closes it.
 */
#include "view/popup/equipment/SelTipView.h"

#include "Ext/CCSafeNotificationCenter.h"
#include "Ext/GUI/CCBLoadFile.h"
#include "Ext/GUI/CCLabelQJ.h"
#include "Ext/GUI/TouchInside.h"
#include "controller/LocalController.h"
#include "engine/base/BoxedValue.h"
#include "engine/base/ValueDict.h"
#include "engine/control/Button.h"
#include "engine/director/Director.h"
#include "engine/draw/Sprite.h"
#include "view/popup/equipment/EquipmentListView.h"
#include "view/shapes/OnStage.h"

#include <algorithm>

SelTipView* SelTipView::create(int weap, int mate)
{
    return createWith<SelTipView>(&SelTipView::init, weap, mate);
}

bool SelTipView::init(int weap, int mate)
{
    PopupBaseView::init();
    loadLayout(this, "SelTipView", Director::shared()->getWinSize());
    m_titleLabel->setString(localText("101315"));
    // The layout's numbers run from 1, so the size of the map is also its last key: with 6
    // choices, -1 gives 6 and 0 gives 1. The maps are full only once the layout is loaded.
    const auto keyOf = [](const Choices& choices, int choice)
    { return choice == -1 ? static_cast<int>(choices.size()) : choice + 1; };
    choose(m_weapNodes, keyOf(m_weapNodes, weap), m_weapId, m_weapOk);
    choose(m_mateNodes, keyOf(m_mateNodes, mate), m_mateId, m_mateOK);
    touchesOnStage(this, 1, Swallow::no);
    return true;
}

bool SelTipView::onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node)
{
    const std::string member = name;
    const auto addTo = [&](Choices& choices, const std::string& stem)
    {
        // Names such as "m_weapNode3" give the key 3. "m_weapOk" lacks the stem and goes on to
        // bindMembers.
        if (target != static_cast<RefObject*>(this) || !member.starts_with(stem))
            return false;
        choices[wholeOf(member.c_str() + stem.size())] = node;
        return true;
    };
    return addTo(m_weapNodes, "m_weapNode") || addTo(m_mateNodes, "m_mateNode") ||
           bindMembers(this, target, name, node)
               .MEMBERS(m_titleLabel, m_okBtn, m_cancelBtn, m_weapOk, m_mateOK);
}

ControlHandler SelTipView::onResolveCCBCCControlSelector(RefObject* target, const char* name)
{
    return bindHandlers<ControlHandler>(this, target, name)
        .does("onClickOKBtn", &SelTipView::onClickOKBtn)
        .does("onClickCancelBtn", &SelTipView::onClickCancelBtn);
}

/** A key without a node leaves all as it was. */
void SelTipView::choose(const Choices& choices, int key, int& chosen, Node* tick)
{
    const auto choice = choices.find(key);
    if (choice == choices.end())
        return;
    chosen = key;
    // A position counts from the parent, so the tick fits only if it has the same parent as the
    // choices.
    if (tick)
        tick->setPosition(choice->second->getPosition());
}

bool SelTipView::chooseTouched(const Choices& choices, Touch* touch, int& chosen, Node* tick)
{
    const auto touched = std::ranges::find_if(choices, [&](const auto& choice)
                                              { return isTouchInside(choice.second, touch); });
    if (touched == choices.end())
        return false;
    choose(choices, touched->first, chosen, tick);
    return true;
}

bool SelTipView::ccTouchBegan(Touch* /*touch*/, TouchEvent* /*event*/)
{
    // Claims the touch; without that ccTouchEnded would not be called.
    return true;
}

void SelTipView::ccTouchEnded(Touch* touch, TouchEvent* /*event*/)
{
    // The second group is tried only if the first was not hit, so a tap changes one pick at most.
    if (!chooseTouched(m_weapNodes, touch, m_weapId, m_weapOk))
        chooseTouched(m_mateNodes, touch, m_mateId, m_mateOK);
}

void SelTipView::onClickOKBtn(RefObject* /*sender*/, unsigned /*event*/)
{
    // Sends the layout's keys as texts, not the numbers given to create: a window opened with 2
    // and confirmed untouched sends "3".
    ValueDict* choice = ValueDict::create();
    choice->set("weapId", std::to_string(m_weapId));
    choice->set("mateId", std::to_string(m_mateId));
    post(EquipmentListView::chooseRows, choice);
    closeSelf();
}

void SelTipView::onClickCancelBtn(RefObject* /*sender*/, unsigned /*event*/)
{
    closeSelf();
}
