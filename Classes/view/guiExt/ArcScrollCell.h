#pragma once

#include "Ext/Bindings.h"
#include "engine/input/TouchDelegate.h"
#include "engine/layout/LayoutOwner.h"
#include "engine/node/Node.h"

class ArcInfo;
class CCLabelQJ;
class NineSprite;
class Sprite;

/** An item of the arc selector. Each frame it places itself on the arc and fades with its distance. */
class ArcScrollCell : public Node, public LayoutOwner, public TouchDelegate
{
public:
    /** Posted with the item's index for a tap on the selected item. */
    static constexpr const char* clickMessage = "msg_arc_cell_click";
    /** Without fading and glow; each item can be tapped. */
    static constexpr int plainType = 1;
    /** Half the height of a row. */
    static constexpr int halfRow = 66;

    /** The frame node may be null; it is not kept alive. The centre is the arc's, in the world. */
    static ArcScrollCell* create(ArcInfo* info, Node* frameNode, const Point& centre, int type);
    using Node::init;
    bool init(ArcInfo* info, Node* frameNode, const Point& centre, int type);
    void setData(ArcInfo* info, Node* frameNode, const Point& centre);

    /** Another radius for the arcs of all selectors. */
    static void setRadius(float radius) { s_radius = radius; }

    ArcInfo* getInfo() const { return m_info; }
    Node* getShowArea() const { return m_showArea; }
    /** Whether it stands in the frame. */
    bool checkValide();
    /** How far it is from the middle, in whole points of the world. */
    int getWorldGapY();
    // The ends of the row, in the world.
    Point getUpPoint();
    Point getBottomPoint();
    void playAni(float /*duration*/) {}
    void playFinish() {}

    bool onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node) override;
    void draw() override;
    bool ccTouchBegan(Touch* touch, TouchEvent* event) override;
    void ccTouchMoved(Touch* touch, TouchEvent* event) override;
    void ccTouchEnded(Touch* touch, TouchEvent* event) override;

private:
    Point arcPoint();
    Point buttonEnd(float up);
    void addPicture();
    void fade();

    static float s_radius;

    CCSafeObject<ArcInfo> m_info;
    Bound<NineSprite> m_button;
    Bound<CCLabelQJ> m_buttonTxt;
    Bound<Node> m_buttonNode;
    Bound<Node> m_txtNode;
    Bound<NineSprite> m_txtBg;
    Bound<Node> m_showArea;
    int m_type = 0;
    Node* m_frameNode = nullptr;
    Point m_centre;
    // On the button.
    Sprite* m_picture = nullptr;
    Sprite* m_lock = nullptr;
    Sprite* m_numeral = nullptr;
    bool m_moved = false;
};
