using System;
using System.Collections.Generic;
using System.Linq;
using Newtonsoft.Json;
using Newtonsoft.Json.Serialization;

namespace Roded.Downloads.Dlc;

/// <summary>Writes the members of each object in the order of their names, so that two files with the same content are the same.</summary>
public sealed class OrderedContractResolver : DefaultContractResolver
{
    private static readonly OrderedContractResolver s_shared = new();

    public OrderedContractResolver()
    {
        SerializeCompilerGeneratedMembers = true;
        IgnoreSerializableAttribute = false;
    }

    /// <summary>How everything about packs is written: to be read by people too, without types and identities.</summary>
    internal static JsonSerializerSettings CreateSettings(NullValueHandling nulls) => new()
    {
        ContractResolver = s_shared,
        Formatting = Formatting.Indented,
        MissingMemberHandling = MissingMemberHandling.Ignore,
        NullValueHandling = nulls,
        ReferenceLoopHandling = ReferenceLoopHandling.Ignore,
    };

    protected override IList<JsonProperty> CreateProperties(Type type, MemberSerialization memberSerialization)
        => [.. base.CreateProperties(type, memberSerialization)
            .OrderBy(static property => property.PropertyName, StringComparer.OrdinalIgnoreCase).ThenBy(static property => property.PropertyName, StringComparer.Ordinal)];
}
