#pragma once

#include "Ext/Bindings.h"
#include "engine/base/WeakNode.h"
#include "engine/control/TableViewCell.h"
#include "view/popup/PopupBaseView.h"

#include <string>

class Button;
class CCLabelQJ;
class ListView;
class NineSprite;

/** One result of an exploration. The last row waits for the next, with dots that move. */
class TextCell : public TableViewCell
{
public:
    static TextCell* create(const std::string& text, bool isLast);
    static Size sizeFor(const std::string& text);
    void setData(const std::string& text, bool isLast);
    void update(float seconds) override;

private:
    bool init(const std::string& text, bool isLast);

    std::string m_text;
    bool m_isLast = false;
    int m_frames = 0;
    CCLabelQJ* m_label = nullptr; // a child
};

/** What the player's march finds in a monster camp: a flag for each step on an island, and the results. */
class MonsterAttackDetailView : public PopupBaseView, public LayoutOwner
{
public:
    /** It stands on the lower edge of the window. */
    static MonsterAttackDetailView* create(unsigned index);
    /** The camp's main tile. */
    unsigned getIndex() const { return m_index; }

    bool onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node) override;
    ControlHandler onResolveCCBCCControlSelector(RefObject* target, const char* name) override;

private:
    bool init(unsigned index);
    void requestDetail();
    void initView(RefObject* result);
    void alternateLabels();
    void updateViewTime(float seconds);
    void refreshMaze();
    void refreshFlag();
    void addFlag(int step, const Point& ground, Node* pictures, Node* labels);
    void onDataBack(RefObject* result);

    void onReturnClick(RefObject* sender, unsigned event);
    void confirmReturn();

    unsigned m_index = 0;
    Bound<CCLabelQJ> m_timeLabel;
    Bound<CCLabelQJ> m_progressLabel;
    Bound<NineSprite> m_cdProgress;
    Bound<Button> m_returnBtn;
    Bound<Node> m_upNode;
    Bound<Node> m_downNode;
    Bound<Node> m_bgContainer;
    Bound<Node> m_scrollContainer;
    CCSafeObject<ListView> m_results; // none until the exploration is known
    WeakRef<CCLabelQJ> m_stepTimeLabel;
};
