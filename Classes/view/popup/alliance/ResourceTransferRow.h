#pragma once

#include "Ext/Bindings.h"
#include "engine/node/Node.h"

class CCLabelQJ;
class CCSliderBar;

/** How much of one resource goes with a march: what each kind of transport asks, it says in its own class. */
class ResourceTransferRow : public Node, public LayoutOwner
{
public:
    /** A resource that is sent, and how the game calls it. */
    struct Kind
    {
        int type;
        const char* name;
    };
    /** In the order of the rows. */
    static constexpr Kind kinds[] = {{0, "102209"}, {3, "102211"}, {2, "102210"}, {1, "102208"}};
    /** The main city's level from which it is sent; 0 for what always is. */
    static int openLevel(int type);

    const Kind& kind() const { return *m_kind; }
    int getValue() const { return m_value; }
    /** Nobody is told. */
    virtual void resetData();

    bool onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node) override;

protected:
    ResourceTransferRow();
    ~ResourceTransferRow() override;
    /** With the text id of what forbids it, or "". */
    void initRow(int row, const char* obstacle);
    /** The player has moved the slider, to a share of the whole. */
    virtual void sliderMoved(float share) = 0;
    /** Takes the whole units below the wanted ones, or as many as are allowed: then the slider goes back. */
    void choose(double wanted, double most, double allowed);

    Bound<CCLabelQJ> m_valueTxt;

private:
    void sliderCallBack(RefObject* sender, unsigned event);

    Bound<CCLabelQJ> m_nameTxt;
    Bound<Node> m_resNode;
    Bound<Node> m_sliderNode;
    Bound<Node> m_coverNode;
    Bound<CCLabelQJ> m_coverTxt;
    const Kind* m_kind = nullptr;
    CCSafeObject<CCSliderBar> m_slider;
    int m_value = 0;
    bool m_ignoreChange = false; // the slider is moved by code
};
