using System;
using System.IO;
using Engine;
using Engine.Device;
using Engine.Driver;
using Roded.Debugging;

namespace HoundSquad;

/// <summary>Hands the content and the game's code to the engine and starts.</summary>
internal static class Program
{
    private static int Main(string[] words)
    {
        Options options;
        try
        {
            options = Options.Read(words);
        }
        catch (ArgumentException exception)
        {
            Console.Error.WriteLine(exception.Message);
            return 2;
        }
        if (options.WantsHelp)
        {
            Console.WriteLine($"{Options.Help}\n\n{DriverSession.Help}");
            return 0;
        }
        if (options.Told is [var socket, .. var command])
        {
            return DriverSocket.Tell(socket, command, Console.Out) ? 0 : 1;
        }
        try
        {
            Play(options);
            return 0;
        }
        catch (DeviceException exception)
        {
            Console.Error.WriteLine(exception.Message);
            return 1;
        }
    }

    private static void Play(Options options)
    {
        if (!options.IsSteered)
        {
            App.Start(Prepare(options));
            App.Run();
            return;
        }
        var answers = Console.Out;
        if (options.Socket is null)
        {
            // The log must not mix with the answers.
            Console.SetOut(Console.Error);
        }
        var session = new DriverSession(Prepare(options), static words => Prepare(Options.Read(["--driver", "--user", App.Options.UserFolder, .. words])));
        if (options.Socket is { } socket)
        {
            DriverSocket.Serve(session, socket);
        }
        else
        {
            session.Serve(Console.In, answers);
        }
        session.End();
    }

    private static AppOptions Prepare(Options options)
    {
        BuildInfo.IsDevelopmentBuild = options.IsDevelopment;
        ZARQ.Characters.StartPlace.Thing = options.Thing ?? "";
        ZARQ.Utilities.ValidatedTimeHelper.Day = options.Day;
        // Only a log with tags writes the exceptions that the framework reports.
        ConsoleLogger.SetEngineLogger(new ConsoleLogger([], []));
        EngineLog.Default.Filter = options switch
        {
            { IsDevelopment: true } => LogType.Log,
            { IsSteered: true } => LogType.Warning,
            _ => LogType.Error,
        };
        return new AppOptions
        {
            Title = "Hound Squad",
            Identifier = "com.roded.houndsquad",
            Icon = "Icon",
            Version = typeof(Program).Assembly.GetName().Version!.ToString(3),
            ContentRoot = options.Content ?? FindContent(),
            // The engine makes the folder, and goes on without saves where it can't.
            UserFolder = options.User ?? Path.Combine(Environment.GetFolderPath(
                Environment.SpecialFolder.LocalApplicationData, Environment.SpecialFolderOption.DoNotVerify), "HoundSquad"),
            Assemblies = [typeof(Roded.Types.TypeSafeEnum).Assembly, typeof(ZARQ.Worlds.World).Assembly, typeof(Program).Assembly],
            Scenes = ["Initialization"],
            StartScene = options.Scene,
            HasWindow = !options.IsSteered || options.HasWindow || options.IsOffscreen,
            IsOffscreen = options.IsOffscreen,
            HasFixedClock = options.IsSteered,
            Width = options.Width,
            Height = options.Height,
        };
    }

    // Beside the program when it is installed, above it when it was just built.
    private static string FindContent()
    {
        for (var at = new DirectoryInfo(AppContext.BaseDirectory); at is not null; at = at.Parent)
        {
            var content = Path.Combine(at.FullName, "content");
            if (Directory.Exists(content))
            {
                return content;
            }
        }
        throw new DeviceException("The game's content folder is missing; --content DIR says where it is.");
    }
}
