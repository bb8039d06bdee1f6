using System;
using System.IO;
using System.Numerics;

namespace Roded.Configurations;

/// <summary>What a configuration may not say, though it is written well: the document that does is refused as a whole.</summary>
public static class Sense
{
    /// <summary>The number itself, as long as it is one of those that make sense.</summary>
    public static T Within<T>(this T value, T least, T most, string name) where T : INumber<T>
        => value >= least && value <= most ? value : throw new InvalidDataException($"\"{name}\" is {value}, which is not from {least} to {most}.");
}
