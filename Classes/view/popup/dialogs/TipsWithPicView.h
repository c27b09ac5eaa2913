#pragma once

#include "Ext/Bindings.h"
#include "view/popup/PopupBaseView.h"

#include <string>

class Button;
class CCLabelQJ;
class ScrollView;

/** The illustrated help of the world map's fields and monster camps. */
class TipsWithPicView : public PopupBaseView, public LayoutOwner
{
public:
    /**
     * "Food", "Wood", "Iron", "Stone", "Gold", "Monster", "TerritoryFood", "TerritoryWood", "TerritoryIron"
     * or "TerritoryStone".
     */
    static TipsWithPicView* create(const std::string& kind);
    TipsWithPicView();
    ~TipsWithPicView() override;

    bool onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node) override;
    ControlHandler onResolveCCBCCControlSelector(RefObject* target, const char* name) override;
    void onCloseClick(RefObject* sender, unsigned event);

private:
    /** A field's picture on a card; the icon of a tile's button and what stands over the field are optional.
     */
    static Node* addPic(const std::string& picture, const std::string& icon, const std::string& overlay);

    using PopupBaseView::init;
    bool init(const std::string& kind);
    void fill(const std::string& kind);
    void fillBlock(int block, const std::string& heading, const std::string& text, Node* picture);
    /** The first blocks in the list, with their top at the top. */
    void layOut(int blocks);
    void addList(float height);

    static constexpr int blockCount = 3;
    Bound<CCLabelQJ> m_infoLabel1; // the title
    Bound<CCLabelQJ> m_heading[blockCount];
    Bound<CCLabelQJ> m_text[blockCount];
    Bound<Node> m_spriteNode[blockCount];
    Bound<Node> m_infoNode[blockCount];
    Bound<Node> m_infoList;
    Bound<Button> m_closeBtn;
    CCSafeObject<ScrollView> m_scrollView;
};
