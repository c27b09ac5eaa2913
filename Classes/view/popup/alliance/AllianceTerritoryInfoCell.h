#pragma once

#include "Ext/Bindings.h"
#include "engine/control/TableViewCell.h"
#include "engine/input/TouchDelegate.h"

class AllianceTerritoryInfo;
class CCLabelQJ;
class NineSprite;
class Sprite;

/** A kind of the alliance's buildings: a header to tap, and below it, when it is open, the buildings in
 * pairs. */
class AllianceTerritoryInfoCell : public TableViewCell, public LayoutOwner, public TouchDelegate
{
public:
    /** A notice with the kind that was opened, as a boxed number; -1 when one was closed. */
    static constexpr const char* tapped = "territory_info_cell_click";

    /** The flag picks one of the kind's two tips. */
    static AllianceTerritoryInfoCell* create(int kind, bool isOpen, bool tipFlag);
    void setData(int kind, bool isOpen, bool tipFlag);
    /** Adds a pair at the lower end; the second may be null. */
    void bind(unsigned tileIndex, AllianceTerritoryInfo* first, AllianceTerritoryInfo* second);

    bool onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node) override;
    bool ccTouchBegan(Touch* touch, TouchEvent* event) override;
    void ccTouchEnded(Touch* touch, TouchEvent* event) override;

private:
    bool init(int kind, bool isOpen, bool tipFlag);
    void setHeight(int pairs);

    int m_kindIndex = 0;
    bool m_isOpen = false;
    Bound<CCLabelQJ> m_titleLabel;
    Bound<CCLabelQJ> m_tipLabel;
    Bound<Node> m_myTouchNode;
    Bound<Node> m_listNode;
    Bound<Node> m_mainNode;
    Bound<Node> m_tipNode;
    Bound<Sprite> m_jiantouSpr;
    Bound<NineSprite> m_tipBg;
};
