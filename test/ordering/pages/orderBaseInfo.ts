export { AnswerPage as default } from "../answerPage";
