/*
 * Serves HTTP on the loopback address from a thread that lives as long as the object. Each
 * connection carries one request: it is read whole, looked up by its path, recorded, answered and
 * closed. Clients take the address from url, which is complete once the constructor returns.
 */
#pragma once

#include <arpa/inet.h>
#include <map>
#include <string>
#include <sys/socket.h>
#include <thread>
#include <unistd.h>
#include <vector>

/** A web server on this machine: answers what its table says, and keeps what it was asked. */
class WebServer
{
public:
    struct Answer
    {
        std::string head; // status and header lines
        std::string body;
    };
    using Answers = std::map<std::string, Answer>;

    explicit WebServer(Answers answers) : m_answers(std::move(answers))
    {
        m_socket = socket(AF_INET, SOCK_STREAM, 0);
        // The port stays 0, which lets the system pick a free one; getsockname below tells which
        // it was.
        sockaddr_in address = {};
        address.sin_family = AF_INET;
        address.sin_addr.s_addr = htonl(INADDR_LOOPBACK);
        bind(m_socket, reinterpret_cast<sockaddr*>(&address), sizeof address);
        listen(m_socket, 8);
        socklen_t length = sizeof address;
        getsockname(m_socket, reinterpret_cast<sockaddr*>(&address), &length);
        url = "http://127.0.0.1:" + std::to_string(ntohs(address.sin_port));
        // Started last, because serve() reads the socket and the answers at once.
        m_thread = std::thread([this] { serve(); });
    }
    ~WebServer()
    {
        // Wakes the thread from accept, which then fails and ends its loop. Closing has to wait
        // for the join, as the thread uses the descriptor until then.
        shutdown(m_socket, SHUT_RDWR);
        m_thread.join();
        close(m_socket);
    }

    std::string url;
    std::vector<std::string> asked; // whole requests; read them after the answer

private:
    void serve()
    {
        int client;
        while ((client = accept(m_socket, nullptr, nullptr)) >= 0)
        {
            std::string request;
            char bytes[4096];
            ssize_t count;
            while (!isWhole(request) && (count = recv(client, bytes, sizeof bytes, 0)) > 0)
                request.append(bytes, count);
            // The path lies between the first two blanks: "GET /a HTTP/1.1" gives start 4 and
            // length 2, so "/a".
            size_t path = request.find(' ') + 1;
            const auto& [head, body] = m_answers[request.substr(path, request.find(' ', path) - path)];
            // Recorded before the answer goes out, so that whoever has the answer finds the
            // request here.
            asked.push_back(request);
            std::string text = "HTTP/1.1 " + head +
                               "\r\nConnection: close\r\nContent-Length: " + std::to_string(body.size()) +
                               "\r\n\r\n" + body;
            // With MSG_NOSIGNAL a client that has hung up causes an error result and not a signal
            // that ends the process.
            send(client, text.data(), text.size(), MSG_NOSIGNAL);
            close(client);
        }
    }

    // A request is whole when its headers have ended and the body has the announced length.
    // Headers that end at 50 with a length of 5 need 59 bytes: 50, 4 for the blank line, 5 for the
    // body. Without the header, length is npos and so greater than end, and no body is awaited.
    // The header's name must be spelled exactly like this.
    static bool isWhole(const std::string& request)
    {
        size_t end = request.find("\r\n\r\n");
        size_t length = request.find("Content-Length: ");
        return end != std::string::npos &&
               (length > end || request.size() >= end + 4 + std::stoul(request.substr(length + 16)));
    }

    Answers m_answers;
    std::thread m_thread;
    int m_socket;
};
