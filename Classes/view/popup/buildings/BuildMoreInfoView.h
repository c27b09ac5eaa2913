#pragma once

#include "Ext/Bindings.h"
#include "view/popup/PopupBaseView.h"

#include <string>

class Button;
class CCLabelQJ;
class FunBuildInfo;
class NineSprite;
class ScrollView;

/** What each level of a building gives, its own level marked. The building's table holds the grid as a text.
 */
class BuildMoreInfoView : public PopupBaseView, public LayoutOwner
{
public:
    /** The flag changes nothing, and the source is always -1: the building's own record. */
    static BuildMoreInfoView* create(int buildKey, bool flag, int source);

    bool onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node) override;
    ControlHandler onResolveCCBCCControlSelector(RefObject* target, const char* name) override;
    void onEnter() override;

private:
    struct Columns
    {
        float first = 100;
        float other = 0;
    };

    bool init(int buildKey);
    void updateInfo();
    /** Gives the table's height. */
    float analyzeInfo(const std::string& table);
    int addCell(const std::string& cell, int row, int column, const Columns& columns, float top);
    void placeLine(CCLabelQJ* line, int column, const Columns& columns, float y) const;
    void addRowGround(int row, float top, float height);
    void addDivider(float y);
    float addDescription(const std::string& text, float y);
    void onCloseClick(RefObject* sender, unsigned event);

    Bound<NineSprite> m_buildBG;
    Bound<Node> m_infoList;
    Bound<Node> m_mainNode;
    Bound<Button> m_closeBtn;
    Bound<CCLabelQJ> m_titleText;

    int m_buildKey = 0;
    int m_level = -1;
    int m_type = 0;
    Bound<ScrollView> m_scrollView;
    Bound<Node> m_groundLayer;
    Bound<Node> m_textLayer;
};
