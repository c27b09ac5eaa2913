#pragma once

#include "Ext/Bindings.h"
#include "engine/control/TableViewCell.h"
#include "engine/input/TouchDelegate.h"
#include "view/popup/PopupBaseView.h"

#include <string>
#include <vector>

class CCLabelQJTTF;
class ListView;
class NineSprite;
class ValueDict;

/** How the game is played: a scroll that unrolls, with headings and paragraphs. */
class HowToPlayView : public PopupBaseView, public LayoutOwner, public TouchDelegate
{
public:
    static HowToPlayView* create();
    HowToPlayView();
    ~HowToPlayView() override;

    bool onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node) override;
    bool ccTouchBegan(Touch* touch, TouchEvent* event) override;
    void ccTouchEnded(Touch* touch, TouchEvent* event) override;

private:
    bool init() override;
    void showWhetherMore();
    void HTPAnim(float seconds);
    float heightOf(int index);

    std::vector<int> m_heights; // of the rows measured so far
    Bound<Node> m_list;
    Bound<NineSprite> m_bg;
    Bound<Node> m_bottom;
    CCSafeObject<ListView> m_tableView;
};

/** A heading or a paragraph of the guide. */
class HowToPlayCell : public TableViewCell, public LayoutOwner
{
public:
    static HowToPlayCell* create(int index);
    void setData(int index);
    bool onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node) override;

private:
    bool init(int index);
    void showPicture(const std::string& picture);

    Bound<Node> m_titleNode;
    Bound<Node> m_contextNode;
    Bound<CCLabelQJTTF> m_titleText;
    Bound<CCLabelQJTTF> m_contextText;
    Bound<NineSprite> m_bg;
};
