namespace ZARQ.WorldObjects;

/// <summary>Part of a thing that errands ask for: somebody who gives one, or what is looked for.</summary>
public interface IMissionRole
{
}
