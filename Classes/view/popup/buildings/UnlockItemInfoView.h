#pragma once

#include "Ext/Bindings.h"
#include "engine/base/WeakNode.h"
#include "engine/input/TouchDelegate.h"
#include "view/popup/PopupBaseView.h"
#include "view/shapes/TapBeside.h"

#include <string>

class CCLabelQJ;

/** A picture of what a building's next level unlocks; a tap tells more of it. */
class UnLockItemCell : public Node, public TouchDelegate
{
public:
    /** Outside the clip node touches are ignored. */
    static UnLockItemCell* create(int buildType, const std::string& unlockId, Node* clipNode);

    bool ccTouchBegan(Touch* touch, TouchEvent* event) override;
    void ccTouchEnded(Touch* touch, TouchEvent* event) override;

private:
    bool init(int buildType, const std::string& unlockId, Node* clipNode);
    std::string findIcon() const;
    void addPicture(const std::string& frame, int size);

    int m_buildType = 0;
    std::string m_unlockId;
    std::string m_iconName;
    int m_touchStartX = 0;
    WeakNode m_clipNode;
};

/** A small panel with a picture, a title and a text. A tap beside it closes it. */
class UnlockItemInfoView : public PopupBaseView, public TapBeside, public LayoutOwner
{
public:
    static UnlockItemInfoView* create(const std::string& title, const std::string& text,
                                      const std::string& icon);

    bool onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node) override;

private:
    bool init(const std::string& title, const std::string& text, const std::string& icon);

    Bound<Node> m_touchNode;
    Bound<Node> m_bgNode;
    Bound<Node> m_picNode;
    Bound<CCLabelQJ> m_nameLabel;
    Bound<CCLabelQJ> m_desLabel;
    Bound<Node> m_mainNode;
    Bound<Node> m_bcNode;
    Bound<Node> m_bottomNode;
};
