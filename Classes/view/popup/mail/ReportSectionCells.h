#pragma once

#include "Ext/Bindings.h"
#include "engine/control/TableViewCell.h"

#include <string>

class CCLabelQJ;
class NineSprite;

/** A section of a report: a framed body under a title bar. Readers put their rows into `m_bg`. */
class DetectBgCell : public Node, public LayoutOwner
{
public:
    static DetectBgCell* create(const std::string& title);
    void setTitle(const std::string& title, const std::string& caption, const std::string& count);
    void setNumTitle(const std::string& caption, const std::string& count) { setTitle("", caption, count); }
    int getBgCellHeight() const;
    /** Grows upward, and never shrinks. */
    void setBgHeight(float height);
    void growDown(int extra);
    /** Below the rows, once the section has its height. */
    void addPaperToBody();
    /** Leaves the title bar where it is, and gives by how much the section has become lower. */
    int shrinkToTitle();

    bool onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node) override;

    Bound<Node> m_bg;
    Bound<Node> m_kuangbg; // the frame
    Bound<NineSprite> m_titleBG;

private:
    bool init(const std::string& title);

    Bound<CCLabelQJ> m_title;
    Bound<CCLabelQJ> m_title1;
    Bound<CCLabelQJ> m_title2;
    Bound<Node> m_head;
};

/** A reward's icon, name and amount, at the height of the cell's origin. */
class DetectRewardPreviewCell : public TableViewCell
{
public:
    /** The value is the amount; of an item it is the id, and the count is the amount. */
    static DetectRewardPreviewCell* create(int type, int value, int count);
    void setData(int type, int value, int count);

private:
    bool init(int type, int value, int count);
};

/** A name and a count, at the height of the cell's origin. */
class OccupyLossPreviewCell : public TableViewCell
{
public:
    static OccupyLossPreviewCell* create(const std::string& name, int count, bool isApproximate);
    void setData(const std::string& name, int count, bool isApproximate);

private:
    bool init(const std::string& name, int count, bool isApproximate);
};

/** With a "~" before an estimate. */
std::string countText(int count, bool isApproximate);
