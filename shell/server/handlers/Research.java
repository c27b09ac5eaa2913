package server.handlers;

import java.time.Duration;
import java.util.stream.Collectors;
import server.Doc;
import server.Feature;
import server.Goods;

/** The player's research tree. Each entry of "science" has its level, and what the next one takes and gives. */
public final class Research extends Feature implements Queues.Kind
{
    private static final int RESEARCH = 6;
    private static final int ACADEMY = 403000;
    private static final int RESEARCH_SPEED = 69;
    private static final int POWER_A_LEVEL = 60;

    @Override
    protected void register()
    {
        on("science.data.init", params -> logInData().pick("science", "allianceScience"));
        on("science.research", this::begin);
        on("science.directly", this::researchAtOnce);
        on("science.upgrade", this::confirmEnd);
        feature(Queues.class).addKind(RESEARCH, this);
        onNewPlayer(this::plantTree);
        onLogIn(data -> data.list("science").forEach(one -> one.set("cd", isRunning(one) ? queue().number("updateTime") : 0)));
    }

    private Doc queue()
    {
        return feature(Queues.class).ofType(RESEARCH).get(0);
    }

    private Doc byId(Object id)
    {
        return found(player().find("science", "itemId", id));
    }

    private boolean isRunning(Doc research)
    {
        return queue().doc("itemObj").integer("itemId") == research.integer("itemId");
    }

    // Levels

    /** Every research of the table, at the level that "init" gives it. */
    private void plantTree()
    {
        for (Doc row : rows("science"))
        {
            if (player().find("science", "itemId", row.text("id")) == null)
            {
                player().list("science").add(Doc.of("itemId", row.integer("id")));
            }
            Doc research = byId(row.text("id"));
            setLevel(research, research.integer("level"));
        }
        long power = player().list("science").stream()
                         .mapToLong(research -> research.number("level") * (research.number("level") + 1) / 2 * POWER_A_LEVEL).sum();
        player().doc("playerInfo").set("sciencePower", power);
    }

    /** The player's effect follows. The next level costs by its square, and lasts by its number. */
    private void setLevel(Doc research, int level)
    {
        Doc row = row(research.text("itemId"));
        long next = level + 1;
        long value = row.number("step") * level;
        if (value != research.number("para2"))
        {
            player().doc("effect").add(row.text("para1"), value - research.number("para2"));
        }
        research.setAll(row.pick("max_lv", "para1", "science_condition")).set("level", level);
        research.set("para2", value).set("nextPara2", row.number("step") * next);
        research.set("time_research", row.number("time") * next);
        research.set("building_condition", ACADEMY + row.number("academy") + level);
        research.set("research_need", row.groups("cost").stream()
                                          .map(need -> need[0] + ";" + need[1] * next * next)
                                          .collect(Collectors.joining("|")));
    }

    private void raise(Doc research)
    {
        setLevel(research, research.integer("level") + 1);
        player().doc("playerInfo").add("sciencePower", (long) POWER_A_LEVEL * research.integer("level"));
    }

    private Doc tell(Doc research)
    {
        return research.copy().setAll(player().doc("playerInfo").pick("sciencePower"));
    }

    /** The one that a command names; refuses when its next level is out of reach. */
    private Doc openResearch(Doc params)
    {
        Doc research = byId(params.text("itemId"));
        require(research.integer("level") < research.integer("max_lv") && !isRunning(research));
        require(feature(Buildings.class).levelOf(ACADEMY) >= research.number("building_condition") - ACADEMY);
        for (long[] needs : research.groups("science_condition"))
        {
            for (long need : needs)
            {
                require(byId(need - need % 100).number("level") >= need % 100);
            }
        }
        return research;
    }

    private static Goods costOf(Doc research)
    {
        return research.groups("research_need").stream()
            .map(need -> Goods.of((int) need[0], need[1]))
            .reduce(Goods.NONE, Goods::and);
    }

    private Duration timeOf(Doc research)
    {
        return Duration.ofSeconds((long) (research.number("time_research") / (1 + effect(RESEARCH_SPEED) / 100)));
    }

    // Commands

    private Doc begin(Doc params)
    {
        if (!isRunning(byId(params.text("itemId")))) // else the player has missed that it has begun
        {
            Doc research = openResearch(params);
            feature(Queues.class).start(RESEARCH, research.pick("itemId"), timeOf(research), costOf(research),
                                        params.number("gold") > 0);
        }
        return Doc.of("queue", queue(), "gold", gold(), "resource", resources());
    }

    private Doc researchAtOnce(Doc params)
    {
        Doc research = openResearch(params);
        pay(withGoldForLack(costOf(research)).and(goldForTime(timeOf(research))));
        raise(research);
        return tell(research).set("gold", gold()).set("resource", resources());
    }

    private Doc confirmEnd(Doc params)
    {
        Doc research = byId(params.text("itemId"));
        if (isRunning(research))
        {
            feature(Queues.class).collect(queue());
        }
        return tell(research);
    }

    @Override
    public void finish(Doc job)
    {
        Doc research = byId(job.text("itemId"));
        raise(research);
        job.setAll(tell(research));
    }
}
