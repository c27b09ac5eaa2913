package server.handlers;

import java.time.Duration;
import server.Doc;
import server.Feature;
import server.Goods;

/** Soldiers eat each hour, at home and away. Nobody leaves when the stores are empty. */
public final class Upkeep extends Feature
{
    private static final int SAVING = 64; // an effect, in percent

    @Override
    protected void register()
    {
        onNewPlayer(this::awaitMeal);
    }

    private void awaitMeal()
    {
        after(Duration.ofHours(1), () -> {
            long eaten = Math.min(hourly(), owned(Goods.FOOD));
            if (eaten > 0)
            {
                pay(Goods.of(Goods.FOOD, eaten));
                push("army.food", resources().pick("food"));
            }
            awaitMeal();
        });
    }

    /** In the game's precision: it shows the same figure. */
    private long hourly()
    {
        float food = 0;
        for (Doc kind : player().list("army"))
        {
            food += (float) kind.real("upkeep") * (kind.number("free") + kind.number("march"));
        }
        return (long) Math.ceil(food * Math.max(1 - (float) effect(SAVING) / 100, 0));
    }
}
