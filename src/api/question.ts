// our choice: the server's path is not documented
export const questionsIndex = '/quon-shop/v1/common/questions/index'
