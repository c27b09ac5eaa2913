#pragma once

#include "Ext/CCSafeObject.h"
#include "engine/draw/Sprite.h"
#include "engine/input/TouchDelegate.h"
#include "engine/layout/LayoutOwner.h"

#include <string>

class CCLabelQJ;

/**
 * A short notice near the place that was touched last. It queues itself: notices come one after the other,
 * each text once. `CCCommonUtils::flyHint` makes nearly all of them.
 */
class FlyHint : public Node, public LayoutOwner, public TouchDelegate
{
public:
    /** Sent when a newcomer wants the stage of all passing notices. */
    static constexpr const char* removeAllHint = "removeAllHint";

    /** Null while the shell's chat window is open: that shows the notice itself. */
    static FlyHint* create(const std::string& icon, const std::string& title, const std::string& content,
                           float duration, float verticalOffset, bool useDefault, int iconSizeKind = 0);
    virtual bool init(bool useDefault);
    /** A notice with a mail moves out of the way instead of leaving, and takes one tap. */
    void setMailId(const std::string& mailUid) { m_mailId = mailUid; }
    const std::string& getContent() const { return m_content; }

    /** Called by the queue. */
    void show();
    void removeSelf(RefObject* object);
    void removeAllSelf(RefObject* object);
    void showInNativeUI(float seconds);

    void onEnter() override;
    void onExit() override;
    bool ccTouchBegan(Touch* touch, TouchEvent* event) override;
    void ccTouchEnded(Touch* touch, TouchEvent* event) override;
    bool onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node) override;

private:
    std::string m_content;
    std::string m_icon;
    std::string m_title;
    float m_duration = 0;
    float m_verticalOffset = 0;
    CCSafeObject<CCLabelQJ> m_titleText;
    CCSafeObject<CCLabelQJ> m_contentText;
    CCSafeObject<Node> m_picContainer;
    CCSafeObject<Node> m_touchNode;
    CCSafeObject<Sprite> m_flyHeadSpr;
    bool m_useDefault = false;
    std::string m_mailId;
    int m_iconSizeKind = 0;
};
