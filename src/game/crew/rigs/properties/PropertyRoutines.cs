using System.Collections;

namespace DezoCrew.Rigs;

static class PropertyRoutines
{
    /// <summary>Applies the map to one property after another. One that fails holds up none of the others.</summary>
    /// <param name="isOvertaken">Whether somebody else has taken over. It is asked before each property, and nothing is left to do once it is so.</param>
    public static IEnumerator ApplyAsync<T>(List<T> all, Dictionary<string, string?>? values, Func<bool>? isOvertaken = null) where T : ICrewProperty
    {
        foreach (T property in all)
        {
            if (isOvertaken is not null && isOvertaken())
                yield break;
            Answer<ICrewProperty> applied = new();
            try
            {
                property.ApplyProperties(values, applied.Give);
            }
            catch (Exception exception)
            {
                Log.Exception(exception, property);
                continue;
            }
            yield return applied;
        }
    }
}
