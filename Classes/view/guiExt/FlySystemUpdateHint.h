#pragma once

#include "Ext/Bindings.h"
#include "Ext/CCAniNode.h"

#include <string>

class FlyRollingText;
class Sprite;

enum class FlyHintType
{
    maintenance, // counts down to the server's stop
    kingdom,     // the throne, offices, alliance activities, world events
    general,
    chat,
    shaking // with a marker that rocks
};

/**
 * The banner in which the server's announcements roll by. It shows itself for one roll, and a maintenance
 * again 15, 10, 5 and 1 minute before the end; in between it waits unseen.
 */
class FlySystemUpdateHint : public CCAniNode, public LayoutOwner
{
public:
    /**
     * A new banner sends it, and the one on screen leaves. A countdown to the server's stop leaves only when
     * a newer one is sent along.
     */
    static constexpr const char* removeHint = "remove_hint";

    /**
     * The end is server time in milliseconds. Null while the shell's chat window is open: that shows all but
     * the shaking kind itself.
     */
    static FlySystemUpdateHint* create(double endTime, bool showAtOnce, const std::string& text,
                                       FlyHintType type, const std::string& iconName = "");
    /** Seconds until the next announcement may come. */
    float getRollTime() const { return m_rollTime + 0.6f; }

    bool onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node) override;

private:
    bool init(double endTime, bool showAtOnce, const std::string& text, FlyHintType type,
              const std::string& iconName);
    FlyRollingText* createLine(const std::string& text, const std::string& iconName) const;

    void loop(float seconds);
    void showOnce();
    void rollText();
    void onRemoveHint(RefObject* countdown);

    double m_endTime = 0;
    int m_remaining = 0; // seconds
    float m_rollTime = 0;
    bool m_showAtOnce = false;
    Bound<Node> m_container;
    Bound<Sprite> m_shakeSp;
    std::string m_text;
    FlyHintType m_type = FlyHintType::maintenance;
    std::string m_iconName;
};
