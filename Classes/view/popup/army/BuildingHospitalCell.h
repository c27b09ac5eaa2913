#pragma once

#include "Ext/Bindings.h"
#include "engine/control/TableViewCell.h"

#include <string>

class CCLabelQJ;
class CountPicker;
class TreatInfo;

/** The wounded of one kind, and how many of them are to be healed. The choice stands in their record. */
class BuildingHospitalCell : public TableViewCell, public LayoutOwner
{
public:
    static constexpr const char* treatNumChange = "treatNumChange"; // a notice without an object

    static BuildingHospitalCell* create(TreatInfo* wounded, int buildKey);
    void setData(TreatInfo* wounded, int buildKey);

    bool onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node) override;
    ControlHandler onResolveCCBCCControlSelector(RefObject* target, const char* name) override;

private:
    bool init(TreatInfo* wounded, int buildKey);
    void addPicker();

    /** Null when a log-in has taken it away. */
    TreatInfo* record() const;
    void refreshView();
    void refreshNum();

    void onAddClick(RefObject* sender, unsigned event);
    void onSubClick(RefObject* sender, unsigned event);
    void onInfoClick(RefObject* sender, unsigned event);
    void onFireClick(RefObject* sender, unsigned event);

    std::string m_armyId;
    int m_buildKey = 0;
    CCSafeObject<CountPicker> m_picker;
    Bound<Node> m_bg;
    Bound<Node> m_armyIconContainer;
    Bound<Node> m_levelNode;
    Bound<CCLabelQJ> m_nameText;
    Bound<Node> m_sliderContainer;
    Bound<Node> m_editBoxNode;
    Bound<CCLabelQJ> m_numText;
    Bound<CCLabelQJ> m_numMaxText;
};
