using System.Collections.Generic;

namespace ZARQ.EditorTools;

/// <summary>An object with spoken lines, which the content check reads.</summary>
public interface ISpeaker : IValidator
{
    /// <summary>The lines in its fields and constants. Who finds others elsewhere tells them here.</summary>
    List<VOData> GetVODataList() => PrefabVOData.FindIn(this);

    object IValidator.GetValue(string key) => key == PrefabVOData.VODataKey ? GetVODataList() : null;
}
