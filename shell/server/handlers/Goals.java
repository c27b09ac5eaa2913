package server.handlers;

import server.Doc;
import server.Feature;
import server.Goods;

/** What quests and achievements ask for and bring, by their id: the "goals" of "data/quests.json". */
public final class Goals extends Feature
{
    private Doc goals;

    @Override
    protected void register()
    {
    }

    public Goods rewardOf(String id)
    {
        return Goods.parse(goal(id).text("reward"));
    }

    /** The one that is given when this one is claimed, or "". */
    public String next(String id)
    {
        return goal(id).text("next");
    }

    /** What the player has now of the thing that it counts; 0 for an unknown one. */
    public long reached(String id)
    {
        int of = goal(id).integer("of");
        return switch (goal(id).text("counts"))
        {
            case "level" -> feature(Buildings.class).levelOf(of);
            case "soldiers" -> soldiersLike(of);
            case "research" -> player().list("science").stream().mapToLong(one -> one.number("level")).sum();
            case "kills" -> player().doc("playerInfo").number("armyKill");
            default -> 0;
        };
    }

    /** Of all tiers of that kind. */
    private long soldiersLike(int id)
    {
        return player().list("army").stream()
            .filter(kind -> kind.integer("id") / 100 == id / 100)
            .mapToLong(kind -> kind.number("free") + kind.number("march"))
            .sum();
    }

    private Doc goal(String id)
    {
        if (goals == null)
        {
            goals = data("quests").doc("goals");
        }
        return goals.doc(id);
    }
}
