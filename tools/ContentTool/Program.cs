using System;
using System.IO;
using System.Linq;
using ContentTool;

// Commands are the classes of this program.
var commands = typeof(Command).Assembly.GetTypes().Where(type => type.IsSubclassOf(typeof(Command)) && !type.IsAbstract)
    .Select(type => (Command)Activator.CreateInstance(type)!).OrderBy(command => command.Name, StringComparer.Ordinal).ToArray();
var command = commands.FirstOrDefault(candidate => candidate.Name == args.FirstOrDefault());
if (command is null)
{
    Console.WriteLine("tools/content COMMAND\n");
    foreach (var known in commands)
    {
        Console.WriteLine($"  {known.Name,-8} {known.Summary}");
    }
    return args.Length == 0 ? 0 : 2;
}
var folder = new DirectoryInfo(AppContext.BaseDirectory);
while (folder is not null && !Directory.Exists(Path.Combine(folder.FullName, "content")))
{
    folder = folder.Parent;
}
return command.Run(Path.Combine(folder?.FullName ?? ".", "content"), args[1..], Console.Out);
