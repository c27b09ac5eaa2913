package server.handlers;

import java.time.Duration;
import java.util.ArrayList;
import java.util.HashMap;
import java.util.HashSet;
import java.util.List;
import java.util.Map;
import java.util.Set;
import server.Doc;
import server.Feature;
import server.Goods;

/** Achievements, whose levels are claimed one after the other, and the medals that they win. */
public final class Achievements extends Feature
{
    private static final int FINISHED = 1;
    private static final int TAKEN = 2;
    private static final int WINNING_LEVEL = 3;
    private static final List<Integer> PURSES = List.of(200901, 200902, 200903);
    private static final Duration ALWAYS = Duration.ofDays(3650);

    private final Set<String> taken = new HashSet<>();
    private final Map<String, Long> toldNumbers = new HashMap<>(); // of the levels that the game knows

    @Override
    protected void register()
    {
        on("achieve.ls", this::list);
        on("achieve.reward", this::claim);
        on("medal.list", params -> Doc.of("medal", medals()));
        on("medal.save", this::showMedal);
        onChange(this::pushProgress);
        feature(Items.class).onUse(row -> PURSES.contains(row.integer("id")), (row, count, params) ->
            Doc.of("reward", grant(Goods.gold(row.number("para") * count))));
    }

    private Doc list(Doc params)
    {
        return Doc.of("list", rows("achievement").stream().filter(this::isOpen).map(this::tell).toList());
    }

    /** The game asks once after a log-in. */
    private void pushProgress()
    {
        List<Doc> news = rows("achievement").stream()
                             .filter(level -> toldNumbers.containsKey(level.text("id")) && stateOf(level) != TAKEN)
                             .filter(level -> toldNumbers.get(level.text("id")) != feature(Goals.class).reached(level.text("id")))
                             .map(this::tell)
                             .toList();
        if (!news.isEmpty())
        {
            push("push.achieve.complete", Doc.of("achieve", news));
        }
    }

    private Doc claim(Doc params)
    {
        Doc level = row(params.text("id"));
        require(level.has("series") && stateOf(level) != 0);

        boolean isFirstTime = taken.add(level.text("id")); // else he has missed the reply
        Doc reply = Doc.of("reward", isFirstTime ? grant(feature(Goals.class).rewardOf(level.text("id"))) : List.of());
        Doc next = beside(level, 1);
        return next == null ? reply : reply.set("next", tell(next));
    }

    // Levels

    /** The row so many levels further in its series, or null. */
    private Doc beside(Doc level, int steps)
    {
        return rows("achievement").stream()
            .filter(other -> other.text("series").equals(level.text("series")))
            .filter(other -> other.integer("level") == level.integer("level") + steps)
            .findFirst()
            .orElse(null);
    }

    private boolean isOpen(Doc level)
    {
        Doc before = beside(level, -1);
        return before == null || taken.contains(before.text("id"));
    }

    private int stateOf(Doc level)
    {
        if (taken.contains(level.text("id")))
        {
            return TAKEN;
        }
        return isOpen(level) && feature(Goals.class).reached(level.text("id")) >= level.number("para1") ? FINISHED : 0;
    }

    private Doc tell(Doc level)
    {
        String id = level.text("id");
        Goals goals = feature(Goals.class);
        toldNumbers.put(id, goals.reached(id));
        return Doc.of("id", id, "state", stateOf(level), "num", goals.reached(id), "reward", goals.rewardOf(id).promise(),
                      "start", 0, "end", now() + ALWAYS.toMillis());
    }

    // Medals

    private List<Doc> medals()
    {
        List<Doc> won = new ArrayList<>();
        for (Doc level : rows("achievement"))
        {
            if (level.integer("level") >= WINNING_LEVEL && taken.contains(level.text("id")))
            {
                won.add(Doc.of("id", level.text("medal"), "level", level.integer("level")));
            }
        }
        return won;
    }

    private Doc showMedal(Doc params)
    {
        String id = params.text("medal");
        require(id.isEmpty() || medals().stream().anyMatch(medal -> medal.text("id").equals(id)));
        player().doc("lord").set("medal", id);
        return new Doc();
    }
}
