#pragma once

#include "scene/world/WorldSoldier.h"

#include <map>
#include <vector>

/** The soldiers of one kind in a march, in the formation that the tables give for their number. */
class WorldPhalanx : public RefObject
{
public:
    /** Its front is `offset` along the route from the march's head: 0 or less. */
    static WorldPhalanx* create(int kind, float angle, int troops, float offset, int zBase, Node* marchNode,
                                const MarchRef& march);
    ~WorldPhalanx() override;

    /** The row of the tables that has its formations and its pictures. */
    static std::string getConfigId(int kind, const MarchInfo& march);
    /** 1 for few troops, 2 for many and 3 for a host. */
    static int getSizeClass(int troops);

    void walk();
    /** One for each soldier; any other number of them is ignored. */
    void setSoldierSpredPoint(std::vector<Point> points);
    void spreadTo();
    void killed(int deadTroops);

    /** Along the route. */
    int getPhalanxWid() const { return m_phalanxWid; }
    void setPhalanxWid(int width) { m_phalanxWid = width; }
    /** Of its figures. */
    int getTotalNum() const { return static_cast<int>(m_soldiers.size()); }
    const Point& getTargetPoint() const { return m_targetPoint; }
    void setTargetPoint(const Point& point) { m_targetPoint = point; }

private:
    /** Rows and columns of soldiers. */
    struct Block
    {
        Point start;
        int rows = 0;
        int columns = 0;
    };

    WorldPhalanx(int kind, int troops, int zBase, const MarchRef& march);
    void init(float angle, float offset, Node* marchNode);
    std::string getConfigRang() const;
    std::string getConfigWid() const;
    static std::vector<Block> getPointConfig(const std::string& configId, const std::string& property);
    std::vector<Point> getPointList() const;
    void setZOrder(const std::multimap<float, WorldSoldier*>& byHeight) const;

    int m_phalanxWid = 0;
    Point m_targetPoint;
    int m_count;
    int m_type;
    std::vector<CCSafeObject<WorldSoldier>> m_soldiers;
    MarchRef m_info;
    int m_zBase;
};
