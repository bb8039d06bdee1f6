namespace ZARQ.Utilities;

/// <summary>The back key before a mission.</summary>
public class MissionBriefingBackButtonService : AndroidBackButtonService
{
}
