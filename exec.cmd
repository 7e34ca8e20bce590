@rem For Windows, which has no command "exec". The npm scripts begin with it so that ending npm ends them too.
@%*
