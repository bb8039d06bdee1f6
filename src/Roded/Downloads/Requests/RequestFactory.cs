/*
 * Finds the request types of this assembly by reflection, once, when the class is first used, and
 * keeps one prototype of each with its extensions. CreateRequest looks up the prototype by the
 * path's extension and has it clone itself for the path. A new kind of request therefore needs
 * only the attribute, a constructor taking one string and a Clone that returns its own kind.
 */
using System;
using System.Collections.Generic;
using System.IO;
using System.Linq;
using System.Reflection;
using Roded.Debugging;

namespace Roded.Downloads.Requests;

/// <summary>Knows which kind of request a file wants, by its ending.</summary>
public static class RequestFactory
{
    private const BindingFlags Constructors = BindingFlags.Instance | BindingFlags.Public | BindingFlags.NonPublic;

    /// <summary>
    /// Still null while the prototypes are being built, so their constructors must not call
    /// CreateRequest.
    /// </summary>
    private static readonly RequestHandler[] s_handlers = [.. FindHandlers()];

    /// <param name="Prototype">Never started; it makes others of its kind.</param>
    private sealed record RequestHandler(string[] Extensions, AssetDownloadRequest Prototype);

    public static AssetDownloadRequest CreateRequest(string relativePath)
    {
        var extension = Path.GetExtension(relativePath);
        if (string.IsNullOrEmpty(extension))
        {
            throw new InvalidOperationException("There is no extension on the relative path " + relativePath);
        }
        // The extension includes its dot and must match exactly, case too: "a.png" finds ".png",
        // "a.PNG" does not. If two types claim one extension, the first found wins.
        return Array.Find(s_handlers, handler => handler.Extensions.Contains(extension))?.Prototype.Clone(relativePath)
            ?? throw new NotSupportedException($"Unsupported extension '{extension}'. Can't create request for type");
    }

    /// <summary>
    /// Throws InvalidCastException if the extension belongs to another kind than T.
    /// </summary>
    public static T CreateRequest<T>(string relativePath) where T : AssetDownloadRequest => (T)CreateRequest(relativePath);

    private static IEnumerable<RequestHandler> FindHandlers()
    {
        foreach (var type in typeof(RequestFactory).Assembly.GetTypes().Where(static type => !type.IsAbstract && type.IsSubclassOf(typeof(AssetDownloadRequest))))
        {
            if (type.GetCustomAttribute<AssetRequestAttribute>()?.SupportedExtensions is not { Length: > 0 } extensions)
            {
                continue;
            }
            if (type.GetConstructor(Constructors, [typeof(string)]) is { } constructor)
            {
                yield return new RequestHandler(extensions, (AssetDownloadRequest)constructor.Invoke(["[COPY INSTANCE]"]));
            }
            else
            {
                Devorni.LogError(nameof(RequestFactory), $"Unable to create instance of request of type '{type.FullName}'. It does not have a constructor that takes one string as an argument");
            }
        }
    }
}
