/*
 * Guards that the collection assets run before they touch their data, so that a refused call
 * changes nothing.
 */
using System;

namespace Roded.Collections.Assets;

/// <summary>The exceptions that collection assets throw.</summary>
internal static class AssetCollection
{
    public static void ThrowIfReadOnly(bool isReadOnly)
    {
        if (isReadOnly)
        {
            throw new NotSupportedException("The collection is read-only.");
        }
    }

    /// <summary>
    /// The end is exclusive. Inserting passes the count plus one, which allows the place after the
    /// last item.
    /// </summary>
    public static void CheckIndex(int index, int end)
    {
        if (index < 0 || index >= end)
        {
            throw new ArgumentOutOfRangeException(nameof(index));
        }
    }

    public static void CheckRoom(Array array, int arrayIndex, int count)
    {
        ArgumentNullException.ThrowIfNull(array);
        // Subtracting avoids the overflow that arrayIndex + count could run into.
        if (arrayIndex < 0 || array.Length - arrayIndex < count)
        {
            throw new ArgumentOutOfRangeException(nameof(arrayIndex));
        }
    }
}
