#pragma once

#include "Ext/Bindings.h"
#include "engine/base/ValueArray.h"
#include "engine/input/TouchDelegate.h"
#include "view/popup/PopupBaseView.h"

class CCLabelQJ;

/** What opening a part of the city brought. Creating it shows it, for a few seconds; then the player has it.
 */
class OpenBigTileReward : public PopupBaseView, public LayoutOwner, public TouchDelegate
{
public:
    static OpenBigTileReward* create(ValueArray* rewards);
    void setData();
    void show();

    bool ccTouchBegan(Touch* touch, TouchEvent* event) override;
    bool onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node) override;

private:
    using PopupBaseView::init;
    bool init(ValueArray* rewards);
    void removeSelf(RefObject* unused);

    Bound<Node> m_rewardNode;
    Bound<Node> m_touchNode;
    Bound<CCLabelQJ> m_tips;
    CCSafeObject<ValueArray> m_rewards;
};
