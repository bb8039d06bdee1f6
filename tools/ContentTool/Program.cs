/*
 * Runs the command that the first argument names, once its options are found to be known, and
 * passes it the content folder, the other arguments and the console.
 */
using System;
using System.IO;
using System.Linq;
using System.Text.RegularExpressions;
using ContentTool;

// Commands are the classes of this program.
var commands = typeof(Command).Assembly.GetTypes().Where(type => type.IsSubclassOf(typeof(Command)) && !type.IsAbstract)
    .Select(type => (Command)Activator.CreateInstance(type)!).OrderBy(command => command.Name, StringComparer.Ordinal).ToArray();
var command = commands.FirstOrDefault(candidate => candidate.Name == args.FirstOrDefault());
if (command is null)
{
    Console.WriteLine(args is [not ("--help" or "-h"), ..] ? $"There is no command \"{args[0]}\".\n" : "tools/content COMMAND\n");
    foreach (var known in commands)
    {
        Console.WriteLine($"  {known.Name,-8} {known.Summary}");
    }
    // Asking for help, or giving no arguments, ends with 0; a wrong command name ends with 2.
    return args is [] or ["--help" or "-h", ..] ? 0 : 2;
}
// Each option stands in the summary of its command.
if (Array.Find(args, word => Regex.IsMatch(word, "^--[a-z]+$") && !Regex.IsMatch(command.Summary, word + @"\b")) is { } unknown)
{
    if (unknown != "--help")
    {
        Console.WriteLine($"There is no option {unknown}.");
    }
    return command.ShowUse(Console.Out);
}
var folder = new DirectoryInfo(AppContext.BaseDirectory);
// Walks up from the program's own folder, so the working directory matters only if no folder on
// the way has content in it.
while (folder is not null && !Directory.Exists(Path.Combine(folder.FullName, "content")))
{
    folder = folder.Parent;
}
return command.Run(Path.Combine(folder?.FullName ?? ".", "content"), args[1..], Console.Out);
