using System;
using System.Collections;
using System.Collections.Generic;
using System.Globalization;
using System.Threading.Tasks;
using Roded.Networking;

namespace Roded.Downloads.Requests;

/// <summary>Questions about a file that don't download it. Each is a routine, whose callback comes in a later frame.</summary>
public abstract partial class AssetDownloadRequest
{
    private const int Good = 200;

    /// <param name="callback">Not called when the server has nothing to say of it.</param>
    public IEnumerator RequestHeaders(Action<IReadOnlyDictionary<string, string>> callback)
    {
        var answer = default(WebRequest);
        WebRequest.Head(RemoteUri, new AssetDownloadRequestHeaders().Headers, ended => answer = ended);
        while (answer is null)
        {
            yield return null;
        }
        if (answer.ResponseCode == Good)
        {
            callback(answer.Headers);
        }
    }

    /// <param name="callback">Told an empty text when there is no such thing.</param>
    public IEnumerator RequestHeader(string name, Action<string> callback)
    {
        var value = "";
        yield return RequestHeaders(headers => value = headers.GetValueOrDefault(name, ""));
        callback(value);
    }

    /// <inheritdoc cref="RequestHeader(string, Action{string})"/>
    public IEnumerator RequestHeader(RequestHeader header, Action<string> callback) => RequestHeader(RequestHeaderHelper.EnumToString(header), callback);

    /// <param name="callback">Is told whether the server knows the file, and its bytes.</param>
    public IEnumerator RequestContentLength(Action<bool, long> callback)
        => RequestHeader(Requests.RequestHeader.ContentLength, text => callback(long.TryParse(text, NumberStyles.Integer, CultureInfo.InvariantCulture, out var length), length));

    /// <summary>Asks for the hash of the server's version.</summary>
    public IEnumerator RequestServerHashAsync(Action<string> callback) => RequestHeader(Requests.RequestHeader.ETag, tag => callback(tag.Trim('"')));

    /// <param name="callback">Told whether it must be fetched: it isn't here, or the server has another one.</param>
    public IEnumerator ValidateUpToDateAsync(Action<bool> callback)
    {
        var local = Files.GetLocalPath(RelativePath);
        if (local.Length == 0)
        {
            callback(true);
            yield break;
        }
        var work = Task.Run(() => CryptographyHelper.Md5(local));
        var server = "";
        yield return RequestServerHashAsync(hash => server = hash);
        while (!work.IsCompleted)
        {
            yield return null;
        }
        callback(!work.IsCompletedSuccessfully || work.Result != server);
    }
}
