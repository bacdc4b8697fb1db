export { DraggableRow as SwipeableRow } from './DraggableRow';
