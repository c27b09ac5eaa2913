#pragma once

#include "Ext/Bindings.h"
#include "engine/input/TouchDelegate.h"
#include "view/popup/PopupBaseView.h"

#include <string>

class CCLabelQJ;
class Sprite;
class SystemLabel;

/** What the player can do with a friend. Every action closes it first. */
class FriendPopupView : public PopupBaseView, public LayoutOwner, public TouchDelegate
{
public:
    /** Null for who is no friend. The third action shows his profile, or writes to him. */
    static FriendPopupView* create(const std::string& uid, bool showDetail);

    void onEnter() override;
    bool onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node) override;
    bool ccTouchBegan(Touch* /*touch*/, TouchEvent* /*event*/) override { return true; }
    void ccTouchEnded(Touch* touch, TouchEvent* event) override;

private:
    static constexpr int slots = 6;

    bool init(const std::string& uid, bool showDetail);
    void showActions();

    void changeStar();
    void changeNote();
    void showOrWrite();
    void sendGift();
    void remove();

    std::string m_uid;
    bool m_showDetail = false;
    Bound<Node> m_touchNode;
    Bound<Node> m_picNode;
    Bound<SystemLabel> m_nameLabel[2]; // the player's note, and the name
    Bound<Node> m_node[slots];
    Bound<Node> m_iconNode[slots];
    Bound<CCLabelQJ> m_label[slots];
    Bound<Node> m_nodeClick[slots];
    Bound<Sprite> m_bg[slots - 1];
};
