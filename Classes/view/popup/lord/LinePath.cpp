/*
 * Cuts the lines between two levels of talents into short pieces on a small grid and hands them
 * out in steps. init lets generatePath split each pair of start and end, and addLineToMap files
 * the pieces by the place where they begin. next then looks up what begins at the ends of the
 * current pieces, until nothing does.
 */
#include "view/popup/lord/LinePath.h"

#include "engine/base/Log.h"

namespace
{
int wholeX(const Point& point)
{
    return static_cast<int>(point.x);
}

int wholeY(const Point& point)
{
    return static_cast<int>(point.y);
}

int keyOf(const Point& point)
{
    // The key is unique only while x stays within 0 to 6: (3, 1) gives 10, but (7, 0) would share
    // 7 with (0, 1).
    constexpr int columns = 7;
    return wholeY(point) * columns + wholeX(point);
}

bool isSamePlace(const Point& a, const Point& b)
{
    return wholeX(a) == wholeX(b) && wholeY(a) == wholeY(b);
}
} // namespace

PathLine* PathLine::create()
{
    auto* line = new PathLine;
    line->autorelease();
    return line;
}

LinePath* LinePath::create(const std::vector<Point>& starts, const std::vector<Point>& ends,
                           const std::vector<bool>& flags)
{
    return createWith<LinePath>(&LinePath::init, starts, ends, flags);
}

bool LinePath::init(const std::vector<Point>& starts, const std::vector<Point>& ends,
                    const std::vector<bool>& flags)
{
    m_current = ValueArray::create();
    m_first = ValueArray::create();
    m_lines.clear();
    m_finished = false;
    generatePath(starts, ends, flags);
    return true;
}

void LinePath::generatePath(const std::vector<Point>& starts, const std::vector<Point>& ends,
                            const std::vector<bool>& flags)
{
    // Such input leaves a path without pieces that is finished from the start; init still returns
    // true.
    const bool isTangled = starts.size() > 1 && ends.size() > 1;
    if (isTangled || starts.empty() || ends.empty())
    {
        LOG_ERROR("%s", isTangled ? "path error" : "path empty error");
        m_finished = true;
        return;
    }
    for (const Point& start : starts)
        for (size_t j = 0; j < ends.size(); ++j)
        {
            const auto add = [&](const Point& from, const Point& to)
            {
                PathLine* line = PathLine::create();
                line->start = from;
                line->end = to;
                line->endValue = wholeY(ends[j]);
                line->endFlag = j < flags.size() && flags[j];
                addLineToMap(line);
                return line;
            };
            // Each pair goes down, sideways along y 1 and down again: from x 3 to x 1 by
            // (3,0)-(3,1), (3,1)-(2,1), (2,1)-(1,1) and (1,1)-(1,2).
            PathLine* first = add({start.x, 0}, {start.x, 1});
            // A start's first piece is the same for every end, so it is listed for the first end
            // alone.
            if (j == 0)
                m_first->add(first);
            const int last = wholeX(ends[j]);
            for (int x = wholeX(start); x != last;)
            {
                const int next = x > last ? x - 1 : x + 1;
                add({static_cast<float>(x), 1}, {static_cast<float>(next), 1});
                x = next;
            }
            add({ends[j].x, 1}, {ends[j].x, 2});
        }
}

void LinePath::addLineToMap(PathLine* line)
{
    CCSafeObject<ValueArray>& lines = m_lines[keyOf(line->start)];
    if (!lines)
        lines = ValueArray::create();
    for (RefObject* object : *lines)
    {
        const auto* other = static_cast<PathLine*>(object);
        // Ways that overlap share the piece filed first, which keeps its endValue and endFlag.
        if (isSamePlace(other->start, line->start) && isSamePlace(other->end, line->end))
            return;
    }
    lines->add(line);
}

void LinePath::next()
{
    CCSafeObject<ValueArray> following = ValueArray::create();
    // With nothing current the walk begins at the starts, and m_finished stays as it was.
    if (m_current->count() == 0)
    {
        for (RefObject* line : *m_first)
            following->add(line);
        m_current = following;
        return;
    }
    for (RefObject* object : *m_current)
        if (const auto lines = m_lines.find(keyOf(static_cast<PathLine*>(object)->end));
            lines != m_lines.end())
            for (RefObject* line : *lines->second)
                following->add(line);
    // Swapped only now, as the loop above still reads the old array. The step that finds nothing
    // leaves an empty array and ends the walk.
    m_current = following;
    m_finished = m_finished || following->count() == 0;
}
