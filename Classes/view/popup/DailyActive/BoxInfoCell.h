/*
 * Declares a list row that shows one reward, with its name, amount and picture.
 */
#pragma once

#include "Ext/Bindings.h"
#include "engine/control/TableViewCell.h"

class CCLabelQJ;
class NineSprite;
class Sprite;
class ValueDict;

/** One of the rewards in a box. */
class BoxInfoCell : public TableViewCell, public LayoutOwner
{
public:
    static BoxInfoCell* create(ValueDict* reward, int index);
    // Overwrites all that the row shows. The index serves only to choose the striped background.
    void setData(ValueDict* reward, int index);

    bool onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node) override;

private:
    bool init(ValueDict* reward, int index);

    Bound<CCLabelQJ> m_infoTTF;
    Bound<CCLabelQJ> m_numTTF;
    Bound<Sprite> m_icon;
    Bound<Sprite> m_colorBg;
    Bound<NineSprite> m_bgSprite; // of every other row
};
