using System.IO;
using System.Numerics;

namespace Roded.Configurations;

/// <summary>Checks values of configurations. A document with one that makes no sense is refused as a whole.</summary>
public static class Sense
{
    /// <summary>Returns the number if it lies within the range, and throws otherwise.</summary>
    public static T Within<T>(this T value, T least, T most, string name) where T : INumber<T>
        => value >= least && value <= most ? value : throw new InvalidDataException($"\"{name}\" is {value}, which is not from {least} to {most}.");
}
