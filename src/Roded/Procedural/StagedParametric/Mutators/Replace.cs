using System;

namespace Roded.Procedural.StagedParametric.Mutators;

/// <summary>Turns one type of tile into another, all of them or by chance.</summary>
[Serializable]
public sealed class Replace : Mutator;
