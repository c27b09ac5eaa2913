#pragma once

#include "Ext/Bindings.h"

#include <string>
#include <vector>

class CCLabelQJ;
class NineSprite;

/** Where the bubble lies, seen from the point that its arrow marks. */
enum AllianceIntroTip_Direction : int
{
    tipAbove = 0,
    tipBelow = 1,
    tipLeft = 2,
    tipRight = 3
};

/**
 * A small speech bubble that points at something on the screen:
 *
 *     auto* tip = AllianceIntroTip::createAutoAdjust(tipAbove, localText("105316"), 300, 0);
 *     tip->setAnimationAndPlay(3, 5);
 */
class AllianceIntroTip : public Node, public LayoutOwner
{
public:
    /** At width 0 the bubble is as wide as its text. The offset moves the arrow along the bubble. */
    static AllianceIntroTip* createAutoAdjust(AllianceIntroTip_Direction direction, const std::string& text,
                                              int width, int arrowOffset);
    /** The one of the layout file, with the arrow where it is wanted. */
    static AllianceIntroTip* create(bool arrowUp, const Point& arrowPoint, const std::string& text);
    bool init() override;
    bool initAutoAdjust(int width, int arrowOffset);

    void setText(const std::string& text);
    /** Blinks for ever: so many seconds hidden, so many shown. */
    void setAnimationAndPlay(int hiddenSeconds, int shownSeconds);
    void playAnimation();
    /** Blinks for ever, each time with another one of these texts, by id. */
    void setAutoChangeText(const std::vector<std::string>& keys, int hiddenSeconds, int shownSeconds);
    void changeText();
    /** Whether the touch lies on the bubble while it shows. */
    bool isTouched(Touch* touch) const;

    void onExit() override;
    bool onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node) override;

private:
    void autoAjustLayout();
    void refreshTouchNode();

    CCSafeObject<Node> m_touchNode; // lies over the bubble
    Bound<NineSprite> m_bg;
    Bound<Node> m_arrow;
    Bound<CCLabelQJ> m_tip;
    bool m_arrowUp = false;
    Point m_arrowPoint;
    AllianceIntroTip_Direction m_direction = tipAbove;
    std::string m_text;
    int m_hiddenSeconds = 0;
    int m_shownSeconds = 0;
    bool m_isAutoAdjust = false;
    std::vector<std::string> m_keys;
};
