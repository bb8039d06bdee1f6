/*
 * Maps each known header to its name in a response, through a switch over constants that can also
 * be used directly. A new header needs an enum member, a constant and a switch arm; without the
 * arm, EnumToString returns an empty string and nothing fails.
 */
namespace Roded.Downloads.Requests;

/// <summary>The headers with which servers describe a file.</summary>
public enum RequestHeader
{
    /// <summary>
    /// Zero is also the default of the enum, so a variable nobody has set reads as this header.
    /// </summary>
    AcceptRanges = 0,
    CacheControl = 1,
    Connection = 2,
    ContentLength = 3,
    ContentType = 4,
    Date = 5,
    ETag = 6,
    LastModified = 7,
    Server = 8,
    Via = 9,
    XAmzCfId = 10,
    XCache = 11,
}

public static class RequestHeaderHelper
{
    /// <summary>As it is called on the way; empty for a number that means nothing.</summary>
    public static string EnumToString(RequestHeader header) => header switch
    {
        RequestHeader.AcceptRanges => Keys.AcceptRanges,
        RequestHeader.CacheControl => Keys.CacheControl,
        RequestHeader.Connection => Keys.Connection,
        RequestHeader.ContentLength => Keys.ContentLength,
        RequestHeader.ContentType => Keys.ContentType,
        RequestHeader.Date => Keys.Date,
        RequestHeader.ETag => Keys.Etag,
        RequestHeader.LastModified => Keys.LastModified,
        RequestHeader.Server => Keys.Server,
        RequestHeader.Via => Keys.Via,
        RequestHeader.XAmzCfId => Keys.XAmzCfID,
        RequestHeader.XCache => Keys.Xcache,
        _ => "",
    };

    /// <summary>
    /// The names contain hyphens that enum members can't have, so ToString would not do: XAmzCfId
    /// must become "X-Amz-Cf-Id". Being constants, they are compiled into the assemblies that use
    /// them, which must be rebuilt when one changes.
    /// </summary>
    public static class Keys
    {
        public const string AcceptRanges = "Accept-Ranges";
        public const string CacheControl = "Cache-Control";
        public const string Connection = "Connection";
        public const string ContentLength = "Content-Length";
        public const string ContentType = "Content-Type";
        public const string Date = "Date";
        public const string Etag = "ETag";
        public const string LastModified = "Last-Modified";
        public const string Server = "Server";
        public const string Via = "Via";
        public const string XAmzCfID = "X-Amz-Cf-Id";
        public const string Xcache = "X-Cache";
    }
}
