#pragma once

#include "Ext/Bindings.h"
#include "engine/control/TableViewCell.h"

class CCLabelQJ;
class NineSprite;
class Sprite;

/** What the rows of the stores share: the layout "StoreMallCell", with two goods side by side. */
class StoreMallRow : public TableViewCell, public LayoutOwner
{
public:
    /** The right id of a row with one item. */
    static constexpr int noItem = -1;

    bool onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node) override;

protected:
    struct Half
    {
        int itemId = noItem;
        Bound<Node> itemNode, picNode, itemHotNode, particle;
        Bound<CCLabelQJ> nameLabel, priceLabel, buyLabel, hotdesText, hotNumText, hotpriceLabel;
        Bound<Sprite> picBG, goldSpr, hotSpr, hotgraySpr, hotNumSpr, hotNumgraySpr;
        Bound<NineSprite> buyBtnSpr, buyBtngraySpr, saleoutSpr, hotLineSpr;
    };
    void setHot(Half& half, bool hot, int count);

    Half m_left, m_right;
    Bound<Node> m_desNode;
    Bound<CCLabelQJ> m_desName, m_desLabel;
};
