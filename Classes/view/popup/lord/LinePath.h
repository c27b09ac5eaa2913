#pragma once

#include "Ext/CCSafeObject.h"
#include "engine/base/Geometry.h"
#include "engine/base/ValueArray.h"

#include <map>
#include <vector>

/** A piece of the way between two levels of a tree, in places of its grid. */
class PathLine : public RefObject
{
public:
    static PathLine* create();

    Point start;
    Point end;
    int endValue = 0; // the end point's y and flag, for whom the piece was drawn first
    bool endFlag = false;
};

/**
 * The lines from the talents of one level down to those of the next: from one to many, or from many to one.
 * They are walked step by step, each with the pieces that begin where the last ones ended.
 */
class LinePath : public RefObject
{
public:
    static LinePath* create(const std::vector<Point>& starts, const std::vector<Point>& ends,
                            const std::vector<bool>& flags);
    virtual bool init(const std::vector<Point>& starts, const std::vector<Point>& ends,
                      const std::vector<bool>& flags);
    void next();
    ValueArray* getCurrentPathLine() const { return m_current; }
    bool isFinished() const { return m_finished; }

private:
    void generatePath(const std::vector<Point>& starts, const std::vector<Point>& ends,
                      const std::vector<bool>& flags);
    void addLineToMap(PathLine* line);

    bool m_finished = false;
    CCSafeObject<ValueArray> m_current;
    std::map<int, CCSafeObject<ValueArray>> m_lines; // by the place where they begin
    CCSafeObject<ValueArray> m_first;
};
