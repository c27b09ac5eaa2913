#pragma once

#include "Ext/Bindings.h"
#include "engine/input/TouchDelegate.h"
#include "view/popup/PopupBaseView.h"

#include <array>
#include <map>
#include <vector>

class CCLabelQJ;
class NineSprite;
class ScienceCell;
class ScrollView;
class Sprite;

/** The research tree of one category, below the tabs of all four. */
class ScienceView : public PopupBaseView, public LayoutOwner, public TouchDelegate
{
public:
    /** A research has a new level. */
    static constexpr const char* cellRefresh = "msg.science.cell.refresh";
    /** The player has done nothing in the tree since it opened. */
    static inline bool isReturn = false;

    /** The building's key is 0 when the tutorial opens it. */
    static ScienceView* create(int buildKey, int category);

    /** Scrolls to the research and makes it blink. */
    void setAttentionTo(int researchId);
    ScienceCell* getGuideNode(int researchId);
    Node* getGuideNode(const std::string& researchId) override;
    void doWhenClose() override;

    bool onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node) override;
    void onEnter() override;
    void onExit() override;
    bool ccTouchBegan(Touch* touch, TouchEvent* event) override;
    void ccTouchEnded(Touch* touch, TouchEvent* event) override;

private:
    struct Tab
    {
        Bound<Node> touchNode;
        Bound<CCLabelQJ> title;
        Bound<Sprite> mark;
    };

    bool init(int buildKey, int category);
    void reInitView();
    std::vector<int> researchIds() const;
    void updateInfo(RefObject* object);
    void UpdateCellState(RefObject* object);
    void onDataRenewed(RefObject* object);
    void newAddLine(const std::vector<int>& ids, int maxRow);
    /** From 1; 0 beside them all. */
    int tabAt(Touch* touch) const;
    void refreshViewContent(int tab);
    void setButtonState(int tab);

    Bound<Node> m_infoList;
    Bound<NineSprite> m_buildBG;
    Bound<Node> m_bgContainer;
    Bound<CCLabelQJ> m_desLabel;
    Bound<Node> m_bottomNode;
    Bound<Node> m_fireNode1;
    Bound<Node> m_fireNode2;
    std::array<Tab, 4> m_tabs;
    CCSafeObject<ScrollView> m_scrollView;
    // These three belong to the scroll view's content.
    Node* m_lineLayer = nullptr;
    Node* m_frameBatch = nullptr;
    Node* m_iconBatch = nullptr;

    int m_buildKey = 0;
    int m_category = 0;
    std::map<int, int> m_tabCategories;
    int m_enterCount = 0;
};
