#nullable enable
using System;
using System.Collections.Concurrent;
using System.Collections.Generic;
using System.IO;
using System.Linq;
using System.Net;
using System.Security.Cryptography.X509Certificates;
using System.Text;
using System.Threading.Tasks;
using Microsoft.AspNetCore.Builder;
using Microsoft.AspNetCore.Hosting;
using Microsoft.AspNetCore.Http;
using Microsoft.Extensions.Primitives;

namespace Roded.Tests.Networking;

/// <summary>A real server on this machine, on a free port. Tests set its answers, and see the requests.</summary>
public sealed class LocalServer : IDisposable
{
    // All at once would lie in memory twice.
    private const int PieceSize = 4096;

    private readonly WebApplication _application;

    /// <param name="certificate">Encrypts the connections.</param>
    public LocalServer(Func<Question, Answer> answer, X509Certificate2? certificate = null)
    {
        Answering = answer;
        // The usual ones also watch the folder for new settings, and systems allow few such watches.
        var builder = WebApplication.CreateEmptyBuilder(new());
        builder.WebHost.UseKestrelCore().ConfigureKestrel(server => server.Listen(IPAddress.Loopback, 0, port =>
        {
            if (certificate is not null)
            {
                port.UseHttps(certificate);
            }
        }));
        _application = builder.Build();
        _application.Run(Serve);
        _application.StartAsync().Wait();
        Address = _application.Urls.Single() + "/";
    }

    public sealed record Question(string Method, string Path, IQueryCollection Query, string Body, IHeaderDictionary Headers);

    /// <summary>A broken one ends in the middle.</summary>
    public sealed record Answer(string Text, int Status = 200, float AfterSeconds = 0, bool IsBroken = false)
    {
        /// <summary>A pause after each few kilobytes.</summary>
        public float SecondsBetweenPieces { get; init; }

        /// <summary>Instead of the text.</summary>
        public ReadOnlyMemory<byte> Bytes { get; init; } = Encoding.UTF8.GetBytes(Text);

        public Dictionary<string, string> Headers { get; init; } = [];
    }

    public string Address { get; }

    /// <summary>Called on threads of the server.</summary>
    public Func<Question, Answer> Answering { get; set; }

    public ConcurrentQueue<Question> Questions { get; } = new();

    public void Dispose() => Task.Run(async () => await _application.DisposeAsync()).Wait(TimeSpan.FromSeconds(5));

    private async Task Serve(HttpContext context)
    {
        using var reader = new StreamReader(context.Request.Body);
        var question = new Question(context.Request.Method, context.Request.Path, context.Request.Query, await reader.ReadToEndAsync(), new HeaderDictionary(new Dictionary<string, StringValues>(context.Request.Headers)));
        Questions.Enqueue(question);
        var answer = Answering(question);
        await Task.Delay(TimeSpan.FromSeconds(answer.AfterSeconds), context.RequestAborted);
        context.Response.StatusCode = answer.Status;
        foreach (var (name, value) in answer.Headers)
        {
            context.Response.Headers[name] = value;
        }
        if (answer.IsBroken)
        {
            // All that is written here still arrives, however busy the machine is; then the connection ends before the answer does.
            context.Response.ContentLength ??= answer.Bytes.Length + 100;
            context.Response.Headers.Connection = "close";
        }
        for (var at = 0; at < answer.Bytes.Length; at += PieceSize)
        {
            await context.Response.Body.WriteAsync(answer.Bytes.Slice(at, Math.Min(PieceSize, answer.Bytes.Length - at)));
            if (answer.SecondsBetweenPieces > 0)
            {
                await context.Response.Body.FlushAsync();
                await Task.Delay(TimeSpan.FromSeconds(answer.SecondsBetweenPieces), context.RequestAborted);
            }
        }
        await context.Response.Body.FlushAsync();
    }
}
