export { Scores as default } from '@/features/scores';
