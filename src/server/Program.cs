using Server;

// Started by developers' scenes, or by hand: dotnet Server.dll [port]. The first line says where it listens. It ends when its input does,
// so that it never outlives whoever started it. Until then each line of input, such as "/auth 403", says how the addresses below a path
// answer from now on, and is repeated as soon as they do. One parent is known: anna@example.org, whose password is sunflower.
using TestServer server = TestServer.Start(args is [string port] ? int.Parse(port) : 0);
server.Accounts.Add("anna@example.org", "sunflower");
Console.WriteLine(server.Address);
while (Console.ReadLine() is { } line)
{
    if (line.Split(' ') is [string path, string name] && Answer.TryFind(name, out Answer? answer))
    {
        server.Switch(path, answer);
        Console.WriteLine(line);
    }
    else
    {
        Console.WriteLine($"Nobody understands '{line}'. A path and one of: right, rubbish, slow, never, breaks, drips, or a number such as 403.");
    }
}
