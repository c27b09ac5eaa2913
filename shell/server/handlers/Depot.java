package server.handlers;

import java.util.List;
import server.Doc;
import server.Feature;
import server.Goods;

/** What no attacker can carry away: what every city hides, and what its depot holds; all while a lord's skill works. */
public final class Depot extends Feature
{
    private static final int DEPOT = 404000;
    private static final int MORE_ROOM = 72;
    private static final int GROWTH = 38; // likewise an effect, in percent
    private static final List<String> SAFE = List.of("safeWood", "safeStone", "safeIron", "safeFood"); // as Goods number them

    private Doc hidden = new Doc(); // without a depot

    @Override
    protected void register()
    {
        onNewPlayer(() -> hidden = player().doc("resource").copy());
        onLogIn(data -> tellIn(data.doc("resource")));
        onChange(this::settle);
        onDone("skill.use", () -> after(LordSkills.EFFECT, this::settle));
        SAFE.forEach(name -> tells("resource." + name, "push.city.refresh"));
    }

    private void settle()
    {
        tellIn(player().doc("resource"));
    }

    private void tellIn(Doc stock)
    {
        for (int type = Goods.WOOD; type <= Goods.FOOD; type++)
        {
            stock.set(SAFE.get(type), safeOf(type));
        }
    }

    long safeOf(int type)
    {
        long safe = hidden.number(SAFE.get(type));
        if (feature(Buildings.class).levelOf(DEPOT) > 0)
        {
            long held = feature(Buildings.class).sumOf(DEPOT, "para" + (type + 1));
            safe += (long) ((held + effect(MORE_ROOM)) * (1 + effect(GROWTH) / 100));
        }
        return feature(LordSkills.class).hidesStores() ? Math.max(safe, owned(type)) : safe;
    }
}
