#pragma once

#include "Ext/Bindings.h"
#include "engine/base/ValueArray.h"
#include "engine/input/TouchDelegate.h"
#include "view/popup/PopupBaseView.h"

#include <string>

class CCLabelQJ;

/** What opening a part of the city has brought. Creating it shows it, for a few seconds. */
class OpenBigTileReward : public PopupBaseView, public LayoutOwner, public TouchDelegate
{
public:
    /** The line tells the rewards again when they fly off. */
    static OpenBigTileReward* create(ValueArray* rewards, const std::string& line);
    void setData();
    void show();

    bool ccTouchBegan(Touch* touch, TouchEvent* event) override;
    bool onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node) override;

private:
    using PopupBaseView::init;
    bool init(ValueArray* rewards, const std::string& line);
    void removeSelf(RefObject* unused);

    Bound<Node> m_rewardNode;
    Bound<Node> m_touchNode;
    Bound<CCLabelQJ> m_tips;
    CCSafeObject<ValueArray> m_rewards;
    std::string m_line;
};
