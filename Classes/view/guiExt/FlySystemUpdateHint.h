#pragma once

#include "Ext/CCAniNode.h"
#include "Ext/CCSafeObject.h"
#include "engine/draw/Sprite.h"
#include "engine/input/TouchDelegate.h"
#include "engine/layout/LayoutOwner.h"

#include <string>

class Action;

enum class FlyHintType
{
    maintenance, // counts down to the server's stop
    kingdom,     // the throne, offices, alliance activities, world events
    general,
    chat,
    shaking // with a marker that rocks
};

/** The banner at the top of the screen in which the server's announcements roll by. */
class FlySystemUpdateHint : public CCAniNode, public LayoutOwner, public TouchDelegate
{
public:
    /** A new banner sends it, and the one on screen leaves. */
    static constexpr const char* removeHint = "remove_hint";

    /**
     * The end is server time in milliseconds. Null while the shell's chat window is open: that shows all but
     * the shaking kind itself.
     */
    static FlySystemUpdateHint* create(double endTime, bool showAtOnce, const std::string& text,
                                       FlyHintType type, const std::string& iconName = "");
    bool init() override;
    /** Seconds until the next announcement may come. */
    float getRollTime() const;

    /** The tick of each second. */
    void loop(float seconds);
    void rollText();
    void removeSelf(RefObject* object);
    void showUIQuestNode();
    void hideUIQuestNode();
    void showInNativeUI(float seconds);

    void onEnter() override;
    void onExit() override;
    bool onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node) override;

private:
    int m_remaining = 0;
    double m_endTime = 0;
    float m_rollTime = 0;
    bool m_showAtOnce = false;
    CCSafeObject<Action> m_showSequence;
    CCSafeObject<Node> m_container;
    CCSafeObject<Node> m_clickArea;
    CCSafeObject<Sprite> m_shakeSp;
    std::string m_text;
    FlyHintType m_type = FlyHintType::maintenance;
    std::string m_iconName;
};
