package server.handlers;

import java.time.Duration;
import java.util.List;
import server.Doc;
import server.Feature;
import server.Goods;
import server.Troops;

/** The wounded: of each kind "dead" wait, and "heal" are in the queue. A command names its counts by the kinds' ids. */
public final class Hospital extends Feature implements Queues.Kind
{
    private static final int HOSPITAL = 411000;
    private static final int HEALING = 3;
    private static final int MORE_BEDS = 73;
    private static final int BED_GROWTH = 57;
    private static final int HEALING_SAVING = 108;
    private static final int HEALING_SPEED = 121;

    @Override
    protected void register()
    {
        on("hospital.cure", this::heal);
        on("hospital.cd", this::healAtOnce);
        on("hospital.cure.done", this::confirmEnd);
        on("hospital.fire", this::dismiss);
        feature(Queues.class).addKind(HEALING, this);
        onLogIn(data -> data.list("hospital").forEach(wounded -> wounded.set("finish", queue().number("updateTime"))));
    }

    /** That share of those whom a battle has just cost is only wounded, as long as there are beds; in the war always. */
    public void admit(Troops troops, double share)
    {
        long taken = all().stream().mapToLong(wounded -> wounded.number("dead")).sum();
        long beds = isAtWar() ? Long.MAX_VALUE : Math.max(beds() - taken, 0);
        for (Troops.Company company : troops.companies)
        {
            company.hurt = Math.min((long) Math.ceil(company.lost * share), beds);
            beds -= company.hurt;
            if (company.hurt > 0)
            {
                wardOf(company.kind.text("id")).add("dead", company.hurt);
            }
        }
        if (troops.hurt() > 0)
        {
            push("hospital.receive", Doc.of("hospital", all()));
        }
    }

    /** Without it nobody could heal them. */
    boolean isLastWithWounded(Doc building)
    {
        return building.integer("itemId") == HOSPITAL && all().stream().anyMatch(wounded -> wounded.number("dead") > 0) &&
            player().list("building").stream().noneMatch(
                other -> other != building && other.integer("itemId") == HOSPITAL && other.integer("opType") == 0);
    }

    /** One that is being demolished takes nobody in any more: without another, nobody could heal them. */
    private long beds()
    {
        long places = player().list("building").stream()
                          .filter(building -> building.integer("itemId") == HOSPITAL && building.integer("opType") != Buildings.DEMOLITION)
                          .mapToLong(building -> building.number("para1")).sum();
        return places == 0 ? 0 : (long) ((places + effect(MORE_BEDS)) * (1 + effect(BED_GROWTH) / 100));
    }

    private Doc wardOf(String id)
    {
        if (player().find("hospital", "id", id) == null)
        {
            all().add(Doc.of("id", id, "dead", 0, "heal", 0));
        }
        return player().find("hospital", "id", id);
    }

    private Doc queue()
    {
        return feature(Queues.class).ofType(HEALING).get(0);
    }

    private List<Doc> all()
    {
        return player().list("hospital");
    }

    private Doc soldiersOf(Doc wounded)
    {
        return feature(Training.class).soldiers(wounded.text("id"));
    }

    private Doc counts()
    {
        return Doc.of("army", all().stream().map(wounded -> soldiersOf(wounded).pick("id", "free", "march")).toList(),
                      "hospital", all());
    }

    // What a command asks for

    private static long countOf(Doc wounded, Doc params)
    {
        return params.number(wounded.text("id"));
    }

    /** Refuses nobody, more than there are, and a second healing. */
    private List<Doc> chosenIn(Doc params)
    {
        List<Doc> chosen = all().stream().filter(wounded -> countOf(wounded, params) != 0).toList();
        require(!chosen.isEmpty() && !Queues.isBusy(queue()));
        chosen.forEach(wounded -> require(countOf(wounded, params) > 0 && countOf(wounded, params) <= wounded.number("dead")));
        return chosen;
    }

    private boolean isAtWar()
    {
        return feature(ServerWars.class).isAway();
    }

    /** The war between servers asks for time only. */
    private Goods costOf(Doc params)
    {
        Goods cost = Goods.NONE;
        for (Doc wounded : isAtWar() ? List.<Doc>of() : all())
        {
            Doc soldiers = soldiersOf(wounded);
            // In the game's precision: it shows the price before the player pays it.
            double share = soldiers.real("heal_res") / 100 * (1 - (float) effect(HEALING_SAVING) / 100);
            cost = cost.and(Goods.resourcesOf(soldiers).times(countOf(wounded, params)).times(share));
        }
        return cost;
    }

    private Duration timeOf(Doc params)
    {
        long seconds = 0;
        Doc war = config("wb_info");
        for (Doc wounded : all())
        {
            Doc soldiers = soldiersOf(wounded);
            double time = countOf(wounded, params) * soldiers.real("time") * soldiers.real("heal_time") / 1000 /
                          (1 + effect(HEALING_SPEED) / 100);
            seconds += (long) (isAtWar() ? Math.pow(time / war.number("k9"), war.real("k10")) : time);
        }
        return Duration.ofSeconds(seconds);
    }

    // Commands

    private Doc heal(Doc params)
    {
        List<Doc> chosen = chosenIn(params);
        Doc queue = feature(Queues.class).start(HEALING, Doc.of("itemId", chosen.get(0).integer("id")), timeOf(params),
                                                costOf(params), params.integer("isBuyRes") == 1);
        for (Doc wounded : chosen)
        {
            wounded.set("heal", countOf(wounded, params)).add("dead", -countOf(wounded, params));
        }
        return resources().set("gold", gold()).set("finish", queue.number("updateTime")).set("queue", queue);
    }

    private Doc healAtOnce(Doc params)
    {
        List<Doc> chosen = chosenIn(params);
        pay(withGoldForLack(costOf(params)).and(goldForTime(timeOf(params))));
        for (Doc wounded : chosen)
        {
            wounded.add("dead", -countOf(wounded, params));
            release(wounded, countOf(wounded, params));
        }
        feature(Training.class).tellPower();
        return counts().set("gold", gold()).set("resource", resources());
    }

    private void release(Doc wounded, long num)
    {
        feature(Training.class).addFree(soldiersOf(wounded), num);
        player().doc("playerInfo").add("armyCure", num);
    }

    private Doc confirmEnd(Doc params)
    {
        if (Queues.isBusy(queue()))
        {
            feature(Queues.class).collect(queue());
        }
        return counts();
    }

    private Doc dismiss(Doc params)
    {
        Doc wounded = found(player().find("hospital", "id", params.text("id")));
        long num = params.number("num");
        require(num > 0 && num <= wounded.number("dead"));
        wounded.add("dead", -num);
        return Doc.of("id", wounded.text("id"), "hospital", all());
    }

    @Override
    public void finish(Doc job)
    {
        for (Doc wounded : all())
        {
            release(wounded, wounded.number("heal"));
            wounded.set("heal", 0);
        }
        feature(Training.class).tellPower();
    }

    @Override
    public void cancel(Doc job)
    {
        all().forEach(wounded -> wounded.set("dead", wounded.number("dead") + wounded.number("heal")).set("heal", 0));
    }
}
