using Server;

// Started by developers' scenes, or by hand: dotnet Server.dll [port]. The first line says where it listens. It ends when its input does,
// so that it never outlives whoever started it.
using TestServer server = TestServer.Start(args is [string port] ? int.Parse(port) : 0);
Console.WriteLine(server.Address);
while (Console.ReadLine() is not null) { }
