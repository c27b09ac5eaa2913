#pragma once

#include "Ext/Bindings.h"
#include "engine/control/TableViewCell.h"
#include "engine/input/TouchDelegate.h"

class CCLabelQJ;
class NineSprite;

/** A report that names a tile. A tap on the coordinates leads there. */
class TileReportCell : public TableViewCell, public LayoutOwner, public TouchDelegate
{
public:
    bool onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node) override;
    bool ccTouchBegan(Touch* touch, TouchEvent* event) override;
    void ccTouchEnded(Touch* touch, TouchEvent* event) override;

protected:
    /** Also makes the cell as large as a row of a list. */
    void load(const char* layout);
    void showTile(int pointId);
    void showTime(long seconds);

    bool m_isLink = true;
    Bound<CCLabelQJ> m_posTxt;
    Bound<NineSprite> m_underlineSpr;

private:
    int m_pointId = 0;
    Bound<CCLabelQJ> m_timeText;
    Bound<Node> m_posBG;
};
