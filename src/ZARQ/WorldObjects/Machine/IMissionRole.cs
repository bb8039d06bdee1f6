namespace ZARQ.WorldObjects;

/// <summary>The role of a thing in a mission: the resident who gives it, or the thing that is searched.</summary>
public interface IMissionRole
{
}
