package server;

import java.io.BufferedReader;
import java.io.IOException;
import java.io.InputStreamReader;
import java.io.OutputStreamWriter;
import java.io.Writer;
import java.net.InetAddress;
import java.net.ServerSocket;
import java.net.Socket;
import java.nio.charset.StandardCharsets;
import java.nio.file.Files;
import java.nio.file.Path;
import java.util.ArrayList;
import java.util.LinkedHashMap;
import java.util.List;
import java.util.Map;
import java.util.concurrent.ConcurrentHashMap;
import java.util.concurrent.CopyOnWriteArrayList;
import java.util.function.Supplier;

/**
 * The local game server. It knows no rule of the game: it answers each command from the files of "replies" and sends the
 * pushes that it is told to. Both sides write a JSON object a line.
 *
 * From the game: {"zone": ...} once, then {"cmd": key, "params": {...}}, and {"ping": n}, answered by {"pong": n}
 * after all answers before it. To the game: {"cmd": key, "params": {...}} and {"kick": true}.
 * From a controller: {"do": ...}, see control().
 */
public final class GameServer implements AutoCloseable
{
    private static final int SLOW_MILLIS = 3000;

    private record Received(String key, Map<String, Object> params)
    {
    }

    private final ServerState state;
    private final ServerSocket listener;
    private final List<Client> clients = new CopyOnWriteArrayList<>();
    private final List<Received> received = new ArrayList<>();
    private final Map<String, Object> overrides = new ConcurrentHashMap<>();
    private final Map<String, List<Supplier<Map<String, Object>>>> held = new ConcurrentHashMap<>();
    private final Tallies tallies = new Tallies();

    public GameServer(ServerState state) throws IOException
    {
        this.state = state;
        restartTallies();
        listener = new ServerSocket(0, 50, InetAddress.getLoopbackAddress());
        state.setGamePort(getPort());
        startThread("game server: listener", this::accept);
    }

    public static void main(String[] arguments) throws IOException
    {
        Path folder = Path.of(arguments.length > 0 ? arguments[0] : "shell/server");
        ServerState state = new ServerState(folder);
        GameServer game = new GameServer(state);
        System.out.println("game server on port " + game.getPort());
        System.out.println("web server on port " + new WebServer(state).getPort());
        game.accept();
    }

    public int getPort()
    {
        return listener.getLocalPort();
    }

    @Override
    public void close() throws IOException
    {
        listener.close();
        drop();
    }

    // Told from outside

    /**
     * One call for tests and for people with a terminal, also as a line on the server's port:
     * {"do": "push", "cmd": key, "params": {...}}
     * {"do": "reply", "cmd": key, "params": {...}}  answers that key so from now on; without params as in the file
     * {"do": "mode", "mode": "slow" | "silent" | "told" | "full" | "maintenance" | "version" | ""}
     *     (silent: no answers; told: only those set by "reply")
     * {"do": "hold", "cmd": key}                    commands of that key wait, not yet carried out
     * {"do": "release", "cmd": key, "times": n}     they are answered, each n times; with 0 they are lost
     * {"do": "kick"}, {"do": "drop"}                ends the log-in, or just the connection
     * {"do": "clock", "now": milliseconds}
     * {"do": "sent", "cmd": key}                    answers the parameters of every such command
     * {"do": "forget"}                              the player begins anew: no command came, no tally changed
     * {"do": "reset"}                               forgets all of this
     */
    public Map<String, Object> control(Map<String, Object> call)
    {
        String key = String.valueOf(call.get("cmd"));
        Object params = call.get("params");
        switch (String.valueOf(call.get("do")))
        {
        case "push" -> push(key, params == null ? Map.of() : params);
        case "reply" -> setReply(key, params);
        case "mode" -> state.setMode(String.valueOf(call.get("mode")));
        case "hold" -> held.put(key, new CopyOnWriteArrayList<>());
        case "release" -> release(key, call.get("times") instanceof Number times ? times.intValue() : 1);
        case "kick" -> clients.forEach(client -> client.send(Map.of("kick", true)));
        case "drop" -> drop();
        case "clock" -> state.setClock(((Number) call.get("now")).longValue());
        case "sent" ->
        {
            return Map.of("sent", getSent(key));
        }
        case "forget" -> forget();
        case "reset" -> reset();
        default ->
        {
            return Map.of("error", "unknown: " + call.get("do"));
        }
        }
        return Map.of("ok", true);
    }

    public void push(String key, Object params)
    {
        Object filled = Template.fill(params, name -> value(name, Map.of(), 0));
        clients.forEach(client -> client.send(message(key, filled)));
    }

    /** Keeps its order, which differs from run to run in an immutable map. */
    private static Map<String, Object> message(String key, Object params)
    {
        Map<String, Object> message = new LinkedHashMap<>();
        message.put("cmd", key);
        message.put("params", params);
        return message;
    }

    private void setReply(String key, Object params)
    {
        if (params == null)
        {
            overrides.remove(key);
        }
        else
        {
            overrides.put(key, params);
        }
    }

    private void release(String key, int times)
    {
        List<Supplier<Map<String, Object>>> answers = held.remove(key);
        if (answers == null || times == 0)
        {
            return;
        }
        for (Supplier<Map<String, Object>> answer : answers)
        {
            Map<String, Object> message = answer.get();
            for (int i = 0; i < times; i++)
            {
                clients.forEach(client -> client.send(message));
            }
        }
    }

    private void drop()
    {
        clients.forEach(Client::close);
    }

    private List<Map<String, Object>> getSent(String key)
    {
        synchronized (received)
        {
            return received.stream().filter(command -> command.key.equals(key)).map(Received::params).toList();
        }
    }

    private void reset()
    {
        state.reset();
        overrides.clear();
        held.clear();
        forget();
    }

    private void forget()
    {
        restartTallies();
        synchronized (received)
        {
            received.clear();
        }
    }

    private void restartTallies()
    {
        try
        {
            tallies.restart(Json.readObject(Files.readString(state.getFolder().resolve("tallies.json"))));
        }
        catch (IOException | IllegalArgumentException error)
        {
            System.err.println("game server: all tallies begin at 0: " + error);
            tallies.restart(Map.of());
        }
    }

    // Answering

    private void accept()
    {
        while (!listener.isClosed())
        {
            try
            {
                Client client = new Client(listener.accept());
                startThread("game server: client", client::read);
            }
            catch (IOException error)
            {
                // Closed, or a client that went before it was there.
            }
        }
    }

    private void answer(Client client, String key, Map<String, Object> params)
    {
        int count;
        synchronized (received)
        {
            received.add(new Received(key, params));
            count = getSent(key).size();
        }
        if (key.equals("login") && params.get("gameUid") instanceof String uid && !uid.isEmpty())
        {
            state.setUid(uid);
        }
        if (state.getMode().equals("silent") || state.getMode().equals("told") && !overrides.containsKey(key))
        {
            return;
        }
        Object reply = findReply(key);
        if (reply != null)
        {
            Supplier<Map<String, Object>> answer =
                () -> message(key, sendPushes(client, Template.fill(reply, name -> value(name, params, count))));
            List<Supplier<Map<String, Object>>> waiting = held.get(key);
            if (waiting == null)
            {
                client.send(answer.get());
            }
            else
            {
                waiting.add(answer);
            }
        }
        if (key.equals("login") && !getSent("login.init").isEmpty())
        {
            // Who logs in again in the game hears the data by push, and then sends what it held back.
            client.send(message("init", Template.fill(findReply("login.init"), name -> value(name, params, count))));
        }
    }

    /** The entries under "+pushes" are no part of the reply: they go ahead of it, each as a push. */
    private static Object sendPushes(Client client, Object reply)
    {
        if (reply instanceof Map<?, ?> object && object.remove("+pushes") instanceof Map<?, ?> pushes)
        {
            pushes.forEach((key, params) -> client.send(message(key.toString(), params)));
        }
        return reply;
    }

    /** A key whose entry is null gets no answer; one without an entry gets an empty one. */
    private Object findReply(String key)
    {
        if (overrides.containsKey(key))
        {
            return overrides.get(key);
        }
        try
        {
            Map<String, Object> replies = state.readFolder("replies", false);
            if (!replies.containsKey(key))
            {
                System.err.println("game server: no file of replies has \"" + key + "\"");
                return Map.of();
            }
            Object reply = state.choose(replies, key);
            return reply instanceof String name ? state.readData(name) : reply;
        }
        catch (IOException | IllegalArgumentException error)
        {
            System.err.println("game server: no reply to \"" + key + "\": " + error);
            return null;
        }
    }

    /**
     * "param.uuid" is a parameter of the command, "param.uuid#1" its second part between "-"; "count" tells how many
     * commands of that key came so far; "param.num*5" is a product. See also {@link Tallies}.
     */
    private Object value(String name, Map<String, Object> params, int count)
    {
        Long tally = tallies.value(name, other -> value(other, params, count));
        if (tally != null)
        {
            return tally;
        }
        int star = name.indexOf('*');
        if (star > 0 && value(name.substring(0, star), params, count) instanceof Number number)
        {
            return number.longValue() * Long.parseLong(name.substring(star + 1));
        }
        int part = name.indexOf('#');
        if (part > 0)
        {
            String[] parts = String.valueOf(value(name.substring(0, part), params, count)).split("-");
            int index = Integer.parseInt(name.substring(part + 1));
            return index < parts.length ? parts[index] : "";
        }
        if (name.startsWith("param."))
        {
            return params.getOrDefault(name.substring("param.".length()), "");
        }
        if (name.equals("count"))
        {
            return count;
        }
        Object value = state.value(name);
        if (value == null)
        {
            System.err.println("game server: unknown placeholder ${" + name + "}");
            return "";
        }
        return value;
    }

    private static void startThread(String name, Runnable work)
    {
        Thread thread = new Thread(work, name);
        thread.setDaemon(true);
        thread.start();
    }

    private final class Client
    {
        private final Socket socket;
        private final Writer out;

        Client(Socket socket) throws IOException
        {
            this.socket = socket;
            socket.setTcpNoDelay(true);
            out = new OutputStreamWriter(socket.getOutputStream(), StandardCharsets.UTF_8);
        }

        void read()
        {
            try (BufferedReader in =
                     new BufferedReader(new InputStreamReader(socket.getInputStream(), StandardCharsets.UTF_8)))
            {
                for (String line = in.readLine(); line != null; line = in.readLine())
                {
                    handle(Json.readObject(line));
                }
            }
            catch (IOException | IllegalArgumentException | InterruptedException error)
            {
                // The game has gone, or something else than the game has called.
            }
            finally
            {
                clients.remove(this);
                close();
            }
        }

        private void handle(Map<String, Object> message) throws InterruptedException
        {
            if (message.containsKey("do"))
            {
                send(control(message));
            }
            else if (message.containsKey("ping"))
            {
                send(Map.of("pong", message.get("ping")));
            }
            else if (message.containsKey("zone"))
            {
                clients.add(this);
            }
            else if (message.get("cmd") instanceof String key && message.get("params") instanceof Map<?, ?>)
            {
                if (state.getMode().equals("slow"))
                {
                    Thread.sleep(SLOW_MILLIS);
                }
                @SuppressWarnings("unchecked")
                Map<String, Object> params = (Map<String, Object>) message.get("params");
                answer(this, key, params);
            }
        }

        void send(Map<String, ?> message)
        {
            try
            {
                synchronized (out)
                {
                    out.write(Json.write(message) + "\n");
                    out.flush();
                }
            }
            catch (IOException error)
            {
                close();
            }
        }

        void close()
        {
            try
            {
                socket.close();
            }
            catch (IOException ignored)
            {
                // It is gone either way.
            }
        }
    }
}
