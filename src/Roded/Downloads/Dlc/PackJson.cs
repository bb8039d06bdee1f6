using Newtonsoft.Json;
using JsonSerializer = Roded.Serialization.Json.JsonSerializer;

namespace Roded.Downloads.Dlc;

/// <summary>Reads and writes lists of packs as JSON.</summary>
internal static class PackJson
{
    private static readonly JsonSerializer s_serializer = new(OrderedContractResolver.CreateSettings(NullValueHandling.Ignore));

    /// <summary>Throws a <see cref="JsonException"/> for a text that is no such thing, or none at all.</summary>
    public static T Read<T>(byte[] bytes) => (T)(s_serializer.FromBytes(typeof(T), bytes) ?? throw new JsonSerializationException("There is nothing in it."));

    public static byte[] Write<T>(T value) => s_serializer.ToBytes(value);
}
