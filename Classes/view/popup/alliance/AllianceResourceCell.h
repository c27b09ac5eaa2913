#pragma once

#include "Ext/Bindings.h"
#include "engine/node/Node.h"

class CCLabelQJ;
class CCSliderBar;
class PlayerInfo;

/** How much of one resource is sent to a member. */
class AllianceResourceCell : public Node, public LayoutOwner
{
public:
    /** The amount has changed; with the resource's type as a boxed text. */
    static constexpr const char* changed = "msg_update_trade_value";

    /** A resource that is traded, and how the game calls it. */
    struct Kind
    {
        int type;
        const char* icon;
        const char* name;
        int weightKey; // from 0
    };
    /** In the order of the rows. */
    static constexpr Kind kinds[] = {{0, "ui_wood.png", "102209", 0},
                                     {3, "ui_food.png", "102211", 3},
                                     {2, "ui_iron.png", "102210", 2},
                                     {1, "ui_stone.png", "102208", 1}};
    /** The main city's level from which it is traded; 0 for what always is. */
    static int openLevel(int type);

    static AllianceResourceCell* create(PlayerInfo* receiver, int row);
    void resetData();
    const Kind& kind() const { return *m_kind; }
    int getValue() const { return m_value; }
    int getLoad() const { return m_value * weight(); }

    bool onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node) override;

private:
    bool init(PlayerInfo* receiver, int row);
    /** The text id of what forbids it, or "". */
    const char* obstacle(const PlayerInfo* receiver) const;
    int weight() const;
    void sliderCallBack(RefObject* sender, unsigned event);

    Bound<CCLabelQJ> m_nameTxt;
    Bound<CCLabelQJ> m_valueTxt;
    Bound<Node> m_resNode;
    Bound<Node> m_sliderNode;
    Bound<Node> m_coverNode;
    Bound<CCLabelQJ> m_coverTxt;
    const Kind* m_kind = nullptr;
    CCSafeObject<CCSliderBar> m_slider;
    int m_value = 0;
    bool m_ignoreChange = false; // the slider is moved by code
};
