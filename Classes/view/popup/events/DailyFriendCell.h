#pragma once

#include "Ext/Bindings.h"

class Button;
class CCLabelQJTTF;
class FBFriendInfo;
class Sprite;

/** A friend of the social network who can be chosen. */
class DailyFriendCell : public Node, public LayoutOwner
{
public:
    /** Both must outlive the row, which can be pressed only while the area shows. */
    static DailyFriendCell* create(FBFriendInfo* friendInfo, Node* touchArea);

    bool onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node) override;
    ControlHandler onResolveCCBCCControlSelector(RefObject* target, const char* name) override;

private:
    bool init(FBFriendInfo* friendInfo, Node* touchArea);
    void onSelectClick(RefObject* sender, unsigned event);

    Node* m_touchArea = nullptr;
    FBFriendInfo* m_friendInfo = nullptr;
    Bound<CCLabelQJTTF> m_nameTxt;
    Bound<Button> m_selectBtn;
    Bound<Sprite> m_selectSpr;
};
