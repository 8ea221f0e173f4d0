using System.Collections;
using DezoCore.Scenes;

namespace DezoNavigation;

partial class SceneNavigator
{
    /// <summary>
    /// One way from the current scene to another. It always ends: when the other scene can't be had, the old one is back
    /// and the navigator ready.
    /// </summary>
    sealed class Navigation
    {
        readonly SceneNavigator m_Navigator;
        readonly SceneReference m_Target;
        readonly SceneReference m_SceneBefore;
        readonly SceneTransition m_In;
        readonly SceneTransition m_Out;
        readonly LoadingIndicator m_Indicator;

        public Navigation(SceneNavigator navigator, SceneReference target, SceneTransition? transitionOut, SceneTransition? transitionIn, LoadingIndicator? indicator)
        {
            m_Navigator = navigator;
            m_Target = target;
            m_SceneBefore = navigator.PreviousScene;
            m_In = SetUp(transitionIn.OrNull() ?? EmptyTransition.Create(), SceneTransition.Directions.In);
            m_Out = SetUp(transitionOut.OrNull() ?? EmptyTransition.Create(), SceneTransition.Directions.Out);
            m_Indicator = indicator.OrNull() ?? EmptyLoadProgressIndicator.Create();
            PutToSleep(m_Indicator);
        }

        public IEnumerator Run(bool unloadCurrentScene, bool unloadUnusedAssets)
        {
            SceneController? previous = m_Navigator.CurrentSceneController.OrNull();
            yield return Cover(previous);

            yield return Wait.While(() => !m_Navigator.SceneIsLoaded(m_Target) && m_Navigator.SceneIsComing(m_Target));
            if (m_Navigator.FindController(m_Target).OrNull() is not { } next)
            {
                GoBackTo(previous);
                yield break;
            }
            (m_Navigator.PreviousScene, m_Navigator.CurrentScene) = (m_Navigator.CurrentScene, m_Target);

            if (unloadCurrentScene && previous.Exists())
            {
                SceneReference left = previous.Scene;
                // Before the wait: whoever still holds the scene keeps all that was seen in it.
                previous = null;
                yield return m_Navigator.UnloadSceneAsync(left, unloadUnusedAssets);
            }
            Log.GuardEach(m_Navigator.OnWillNavigateToScene, handler => handler(next));
            next.Content.IsActive = true;
            yield return Wait.While(() => next.Exists() && !IsReady(next));
            if (!next.Exists())
            {
                GoBackTo(previous);
                yield break;
            }
            Stagehand.Scene.Active = next.Content.Scene!;
            yield return Uncover(next);
            Log.GuardEach(m_Navigator.OnDidNavigateToScene, handler => handler(next));
        }

        /// <summary>Covers the scene that is left. What will happen is told from the transition outwards, what did happen the other way round.</summary>
        IEnumerator Cover(SceneController? previous)
        {
            ISceneTransitionObserver?[] observers = [m_Out, m_In, m_Indicator, previous];
            Tell(observers, observer => observer.OnSceneWillTransitionOut(previous, m_Out));
            Log.GuardEach(m_Navigator.OnSceneWillTransitionOut, handler => handler(previous, m_Out));
            yield return m_Navigator.StartRoutine(Play(m_Out));
            Log.GuardEach(m_Navigator.OnSceneDidTransitionOut, handler => handler(previous, m_Out));
            Tell(observers.Reverse(), observer => observer.OnSceneDidTransitionOut(previous, m_Out));
        }

        IEnumerator Uncover(SceneController next)
        {
            ISceneTransitionObserver?[] observers = [m_In, m_Out, m_Indicator, next];
            Tell(observers, observer => observer.OnSceneWillTransitionIn(next, m_In));
            Log.GuardEach(m_Navigator.OnSceneWillTransitionIn, handler => handler(next, m_In));
            yield return m_Navigator.StartRoutine(Play(m_In));
            // Ready before anybody hears of it, so that whoever does can go on to the next scene.
            m_Navigator.State = States.Ready;
            Log.GuardEach(m_Navigator.OnSceneDidTransitionIn, handler => handler(next, m_In));
            Tell(observers.Reverse(), observer => observer.OnSceneDidTransitionIn(next, m_In));
        }

        /// <summary>Runs a transition. Called as a routine of its own, so that one that can't even begin costs only itself.</summary>
        static IEnumerator Play(SceneTransition transition)
        {
            yield return transition.Run();
        }

        /// <summary>Brings back the scene that was left, if it is still there, when the target can't be shown.</summary>
        void GoBackTo(SceneController? previous)
        {
            Log.Error($"SceneNavigator : Scene \"{m_Target.ScenePath}\" was loaded but did not register with SceneNavigator.", m_Navigator);
            // A dead controller must not pass for a loaded scene at the next try.
            m_Navigator.m_SceneControllers.Remove(m_Target);
            foreach (Component element in (ReadOnlySpan<Component>)[m_In, m_Out, m_Indicator])
                element.OrNull()?.SceneObject.Destroy();

            m_Navigator.PreviousScene = m_SceneBefore;
            m_Navigator.CurrentScene = previous.OrNull()?.Scene ?? default;
            if (previous.Exists())
                ShowAgain(previous);
            else
                m_Navigator.State = States.Ready;
            Log.GuardEach(m_Navigator.OnDidNotNavigateToScene, handler => handler(m_Target));
        }

        void ShowAgain(SceneController previous)
        {
            previous.Content.IsActive = true;
            Tell([previous], observer => observer.OnSceneWillTransitionIn(previous, null));
            Log.GuardEach(m_Navigator.OnSceneWillTransitionIn, handler => handler(previous, null));
            m_Navigator.State = States.Ready;
            Log.GuardEach(m_Navigator.OnSceneDidTransitionIn, handler => handler(previous, null));
            Tell([previous], observer => observer.OnSceneDidTransitionIn(previous, null));
        }

        SceneTransition SetUp(SceneTransition transition, SceneTransition.Directions direction)
        {
            transition.Direction = direction;
            transition.Name += direction;
            PutToSleep(transition);
            return transition;
        }

        void PutToSleep(Component element)
        {
            element.SceneObject.IsActive = false;
            element.Transform.Parent = m_Navigator.Transform;
        }

        /// <summary>Whether a scene can be shown. One whose answer fails is shown rather than covered for ever.</summary>
        static bool IsReady(SceneController controller)
        {
            bool isReady = true;
            Log.Guard(() => isReady = controller.IsReady, controller);
            return isReady;
        }

        static void Tell(IEnumerable<ISceneTransitionObserver?> observers, Action<ISceneTransitionObserver> call)
        {
            foreach (ISceneTransitionObserver? observer in observers)
            {
                if (observer.Exists())
                    Log.Guard(() => call(observer), observer);
            }
        }
    }
}
