using Engine.Tests;
using Roded.Types;

namespace Roded.Tests;

/// <summary>The engine runs and the framework's start hooks have been called.</summary>
public abstract class RodedTest() : EngineTest(typeof(TypeSafeEnum).Assembly);
