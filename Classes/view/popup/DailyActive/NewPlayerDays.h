#pragma once

#include "Ext/Bindings.h"
#include "view/shapes/WaitSign.h"

#include <string>

class Button;
class CCLabelQJ;
class Sprite;
class Touch;

/** The seven days of the new players' sign-in with their button, which the window and the panel share. */
class NewPlayerDays
{
public:
    static constexpr int count = 7;

    /** Goes on with the bindings of the view. */
    MemberBindings& bind(MemberBindings& bindings);
    /** What does not change. */
    void begin();
    /** Header, button, glow and claimed days, as the sign-in stands. */
    void refresh();
    /** 0 when the touch lies on none. */
    int dayAt(Touch* touch) const;
    /** What that day brings. */
    static void clickShowRD(int day);
    /** The step is the tutorial's, or empty. */
    void claim(const std::string& guideStep);

    Bound<Button> m_rwdBtn;
    WaitSign m_waitInterface;

private:
    void showHaveGetRD(int day);
    void showGlow(int day);

    Bound<Node> m_particleNode;
    Bound<Sprite> m_leftSpr;
    Bound<Sprite> m_rightSpr;
    Bound<CCLabelQJ> m_titleLabel;
    Bound<Node> m_rdNodes[count];
    Bound<Sprite> m_delSprs[count];
    Bound<CCLabelQJ> m_rdLabels[count];
};
