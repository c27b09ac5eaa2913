#pragma once

#include "model/WorldTypes.h"
#include "view/popup/army/MarchTroopsRow.h"

/** A row of the march's popup. A tap on the head tells of the soldier. */
class SoldierCell : public MarchTroopsRow
{
public:
    static SoldierCell* create(const std::string& soldierId, int num, MarchMethodType marchKind,
                               int limitNum);
    void setData(const std::string& soldierId, int num, MarchMethodType marchKind, int limitNum);
    /** Shows the count that the controller has now. */
    void refresh();
    void cellTouchEnded(Touch* touch);

private:
    bool init(const std::string& soldierId, int num, MarchMethodType marchKind, int limitNum);
    int getCapacity() const override;
    std::string getDrillUuid() const override;

    MarchMethodType m_marchKind = MarchMethodType::undecided;
    int m_limitNum = 0;
    Color3B m_nameColor; // the layout's
};
